#pragma once

#include "platform/layer.h"

struct Image;

// Draws layers with OpenGL. Without a window these functions do nothing.
namespace Render {
	bool Start(); // after the window has opened; false if the graphics card isn't good enough
	void Stop();  // before the window closes
	bool Ready();

	// To draw a frame, call Begin, then Draw for each layer from back to front, then End.
	void Begin(int width, int height, Colour clear = {0, 0, 0, 1}); // in drawable pixels
	void Draw(const Layer &layer);
	void End();

	// How many seconds the graphics card takes to fill the window that many times. Call it between two frames.
	double TimeToFill(int times);

	// Calls `tell` with the picture of the next frame.
	void GrabNext(std::function<void(const Image &)> tell);

	// What it took to draw the last frame.
	struct Costs
	{
		int sprites = 0, calls = 0;
		double seconds = 0; // from Begin until all vertices were ready
	};
	extern Costs costs;

	// A picture in memory that layers are drawn into and that props can show. At first it is transparent.
	class Buffer
	{
	public:
		Buffer(int width, int height);
		~Buffer();
		Buffer(const Buffer &) = delete;

		Viewport viewport; // for the layers that are drawn into it; one unit is a pixel
		void Draw(const std::vector<const Layer *> &layers);
		Image Read() const;                                // empty without a window
		const DeckRef &Picture() const { return picture; } // as a deck of one frame, centred

	private:
		DeckRef picture;
		struct Target;
		std::unique_ptr<Target> target;
	};
}
