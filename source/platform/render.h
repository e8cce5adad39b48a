#pragma once

#include "platform/layer.h"

struct Image;

// Draws layers. Needs a window (a current OpenGL context); without one every call does nothing.
namespace Render {
	bool Start(); // once, after the window has opened; false: the graphics card can't do it
	void Stop();  // before the window closes
	bool Ready();

	// One frame: Begin, each layer from back to front, End.
	void Begin(int width, int height, Colour clear = {0, 0, 0, 1}); // the window's drawable pixels
	void Draw(const Layer &layer);
	void End();

	// Seconds that the card takes to fill the window so many times over; between two frames.
	double TimeToFill(int times);

	// Told with the picture when the next frame is finished.
	void GrabNext(std::function<void(const Image &)> tell);

	// What the last frame took.
	struct Costs
	{
		int sprites = 0, calls = 0;
		double seconds = 0; // from Begin until all its vertices stood ready
	};
	extern Costs costs;

	// A picture that is drawn into, clear at first, and that props can show.
	class Buffer
	{
	public:
		Buffer(int width, int height);
		~Buffer();
		Buffer(const Buffer &) = delete;

		Viewport viewport; // for the layers that are drawn into it: one unit a pixel
		void Draw(const std::vector<const Layer *> &layers);
		Image Read() const;                                // empty without a window
		const DeckRef &Picture() const { return picture; } // the whole, centred

	private:
		DeckRef picture;
		struct Target;
		std::unique_ptr<Target> target;
	};
}
