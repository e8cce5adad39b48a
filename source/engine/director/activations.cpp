#include "engine/campaign.h"
#include "engine/director.h"
#include "engine/engine.h"
#include "engine/game.h"
#include "engine/log.h"
#include "engine/map/areas.h"
#include "heart/tillwick.h"
#include "junk/harvest.h"
#include "junk/things.h"

// Places of the map where something happens, once, when the player steps on them.
namespace Director {
	std::shared_ptr<Checkpoint> checkpoint;

	void ClearCheckPoint() { checkpoint = nullptr; }

	// The first checkpoint that Tillwick reaches holds for all retries of the level. On hard there are none.
	static void CheckPoint(int activation)
	{
		if(Engine::difficulty >= Game::HARD || checkpoint || !Record.checkpoints()
			|| Record.checkpoint_save() != activation)
			return;
		log("checkpoint reached, well done dude!");
		checkpoint = std::make_shared<Checkpoint>();
		checkpoint->farm = std::make_shared<Harvest::Memory>();
		checkpoint->items = Tillwick.items;
		checkpoint->stomach = Tillwick.stomach;
		Harvest::RememberPlants(*checkpoint->farm);
	}

	bool Activate(int activation)
	{
		const auto found = Map::activations.find(activation);
		if(found == Map::activations.end())
			return false;
		const std::vector<PlacedThing> things = found->second;
		CheckPoint(activation);
		for(Thing &each : Engine::objects)
			each.activate_matrix(activation, *Engine::level);
		for(const PlacedThing &each : things)
			if(const auto kind = Things::matches.find(each.tile); kind != Things::matches.end())
				Things::New(kind->second, each.orientation, Map::GridToIsoStaggerPoint(each.at));
		if(const Table &story = Record.activation_stories()[activation]; story.Exists())
			AddStory(story.Text());
		Map::WipeActivation(activation);
		return true;
	}
}
