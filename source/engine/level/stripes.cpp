#include "engine/engine.h"
#include "engine/level/internal.h"
#include "engine/map/cells.h"

#include <algorithm>
#include <vector>

// A long map costs no more than what is seen of it: it is cut into stripes, and what lies outside those around the view
// and the player sleeps.
namespace Engine {
	constexpr int PASS_EVERY = 300; // ticks, to catch what has wandered off

	static std::vector<double> markers; // where one stripe ends and the next begins; marker 1 is the first
	static int left_index = -1, right_index = -1;
	static int last_pass = 0;

	static double Marker(int number) { return markers[number - 1]; }

	// The first marker beyond x, or the last of all.
	static int MarkerBeyond(double x)
	{
		const auto found = std::ranges::upper_bound(markers, x);
		return std::min(int(found - markers.begin()) + 1, int(markers.size()));
	}

	void AddBufferMarker(double x) { markers.insert(std::ranges::upper_bound(markers, x), x); }

	void WipeStripes()
	{
		markers.clear();
		left_index = right_index = -1;
		left_buffer_x = right_buffer_x = 0;
		last_pass = 0;
	}

	// Wakes the stripes around the view and the player, who is at x, and sends others to sleep. Returns whether any changed.
	bool CheckBufferChange(double x)
	{
		if(markers.empty())
			return false;
		const int count = int(markers.size());
		const int seen_left = int(std::ranges::upper_bound(markers, visible_world_left_x) - markers.begin());
		const int seen_right = MarkerBeyond(visible_world_right_x);
		if(seen_left != left_index || seen_right != right_index)
		{
			const int own = MarkerBeyond(x);
			const int left = own >= 2 ? std::min({own - 1, seen_left, count - 2}) : 0;
			const int right = own < count ? std::max(own + 1, seen_right) : count;
			left_buffer_x = left > 0 ? Marker(left) : 0;
			right_buffer_x = own < count ? Marker(right) : Map::x_across;
			if(left != left_index || right != right_index)
			{
				left_index = left;
				right_index = right;
				ActivateDeactivate();
				return true;
			}
		}
		if(step > last_pass + PASS_EVERY)
			ActivateDeactivate();
		return false;
	}

	static void Show(Layer &layer, const PropRef &prop, bool show)
	{
		if(!prop)
			return;
		prop->visible = show;
		show ? layer.Insert(prop) : layer.Remove(prop);
	}

	// Wakes what has come inside, and sends to sleep what is outside and may.
	void ActivateDeactivate()
	{
		last_pass = step;
		for(Thing &each : objects)
		{
			if(!each.body && !each.prop)
				continue;
			const double x = each.body ? each.body->Centre().x : each.prop->WorldLocation().x;
			const bool inside = (x >= left_buffer_x || left_buffer_x == 0) && x <= right_buffer_x;
			if(each.active == inside || (each.never_inactive && !inside))
				continue;
			each.active = inside;
			if(each.prop)
			{
				Show(sprite_layer, each.prop, inside);
				if(inside)
					active_objects.Insert(&each);
				else
					active_objects.Remove(&each);
				if(each.body)
				{
					if(!inside)
						each.body->SetVelocity({});
					each.body->SetActive(inside);
				}
			}
			Show(shadow_layer, each.shadow, inside);
			Show(shadow_layer, each.ripple, inside);
			Show(sprite_layer, each.item_prop, inside);
			inside ? each.activate() : each.inactivate();
		}
	}

	Stripe FindBufferZone(double x)
	{
		const auto beyond = std::ranges::upper_bound(markers, x);
		if(markers.size() < 2 || beyond == markers.end())
			return {0, Map::x_across};
		return {beyond == markers.begin() ? 0 : *(beyond - 1), *beyond};
	}
}
