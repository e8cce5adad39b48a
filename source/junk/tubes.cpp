/*
 * Moves packets of energy along numbered map cells and draws them by changing overlay tiles. Build
 * must come first and collects the cells into pieces; Inject then puts a packet into the first
 * piece, and Animate, called once a tick, passes it from piece to piece. pipes is a thing that
 * feeds its own tube this way.
 */
#include "junk/tubes.h"

#include "engine/engine.h"
#include "engine/map/cells.h"
#include "platform/chance.h"

const std::map<std::string, std::vector<int>> Tubes::shapes{{"straight-right", {290, 291, 292, 293}},
	{"straight-left", {321, 322, 323, 324}}, {"corner-right", {352, 353, 354, 355}},
	{"corner-top", {383, 384, 385, 386}}, {"corner-bottom", {414, 415, 416, 417}},
	{"corner-left", {445, 446, 447, 448}}};

static std::set<int> AllFrames()
{
	std::set<int> all;
	for(const auto &[piece, frames] : Tubes::shapes)
		all.insert(frames.begin(), frames.end());
	return all;
}
// Must stand after shapes: statics of one file are set up in order, and AllFrames reads shapes.
const std::set<int> Tubes::tiles = AllFrames();

static constexpr int FRAMES = 4;

// Does a packet that comes in this way run against the drawing?
static bool Flips(const std::string &piece, Tile way)
{
	if(piece == "straight-left")
		return way.x == 1;
	if(piece == "corner-right")
		return way.y == 1;
	if(piece == "corner-left")
		return way.y == -1;
	return way.x == -1;
}

// The cells of a tube are numbered along its course.
void Tubes::Build(Cell from)
{
	pieces.clear();
	int id = 0;
	for(const auto &[tube, position] : Map::Matrix(from).tubes)
		if(position == 1 && !id)
			id = tube;
	if(!id)
		return;
	Tile way{};
	for(MapCell *cell = &Map::Matrix(from); cell;)
	{
		Piece piece{.at = cell->at};
		for(const auto &[name, frames] : shapes)
			if(std::find(frames.begin(), frames.end(), cell->overlay) != frames.end())
			{
				piece.frames = &frames;
				piece.flip = !pieces.empty() && Flips(name, way);
			}
		pieces.push_back(piece);
		MapCell *next = nullptr;
		for(Tile each : {Tile{1, -1}, Tile{-1, 1}, Tile{1, 1}, Tile{-1, -1}})
		{
			// With one piece collected, the neighbour numbered 2 is wanted, then 3. The number
			// grows with each turn, so the walk can't go in circles.
			MapCell *beside = next ? nullptr : Map::OffsetMatrix(cell->at, each);
			if(!beside)
				continue;
			if(const auto found = beside->tubes.find(id);
				found != beside->tubes.end() && found->second == int(pieces.size()) + 1)
			{
				next = beside;
				way = each;
			}
		}
		cell = next;
	}
	if(!show_first)
		Map::SetOverlayTile(Map::GridToIsoStaggerTile(from), 0);
}

bool Tubes::Inject(double energy)
{
	if(pieces.empty() || pieces[0].energy > 0)
		return false;
	pieces[0].energy = energy;
	active = true;
	return true;
}

// Each packet moves on by a picture on every other tick. Past the end of the tube, its energy goes to the receiver.
void Tubes::Animate(Thing &machine)
{
	if(!std::exchange(active, false))
		return;
	for(std::size_t i = 0; i < pieces.size(); ++i)
	{
		Piece &piece = pieces[i];
		if(piece.energy <= 0)
			continue;
		active = true;
		if(Engine::step <= piece.step)
			continue;
		piece.step = Engine::step + 1;
		if(++piece.tile_index > FRAMES)
		{
			// The next piece is visited later in this same loop and goes straight on to picture 2,
			// which leaves picture 1 for rest. At the end of the tube the energy is lost if nobody
			// is linked there, or if it is the machine itself.
			const double energy = std::exchange(piece.energy, 0);
			piece.tile_index = 1;
			if(i + 1 < pieces.size())
			{
				pieces[i + 1].energy = energy;
				pieces[i + 1].tile_index = 1;
			}
			else if(Thing *receiver = Map::Matrix(piece.at).charger.get(); receiver && receiver != &machine)
				receiver->fluctuate(energy);
		}
		if(!piece.frames || (i == 0 && !show_first))
			continue;
		// Run backwards, the pictures 2, 3, 4 become 4, 3, 2, and 1 remains the picture at rest.
		const int frame = piece.flip && piece.energy > 0 ? FRAMES + 2 - piece.tile_index : piece.tile_index;
		Map::SetOverlayTile(Map::GridToIsoStaggerTile(piece.at), (*piece.frames)[frame - 1]);
	}
}

pipes::pipes(Vec at)
{
	type = kind = "pipes";
	never_inactive = true;
	// Set before Build, which otherwise clears the overlay of the first cell.
	tubes.show_first = true;
	tubes.Build(Map::PhysicsIsoToGrid(at));
}

void pipes::step()
{
	constexpr double PACKET = 200;
	energy_buildup += Chance::Whole(0, 10);
	// While the first piece is full, Inject refuses and the energy goes on growing, so the next
	// packet is larger.
	if(energy_buildup >= PACKET && tubes.Inject(energy_buildup))
		energy_buildup = 0;
	tubes.Animate(*this);
}
