#pragma once

// What the drawing code knows about the graphics card.
namespace Graphics {
	inline int window = 0; // a new number for each window, since textures are lost with their window; 0: there is none
	inline bool reads_blocks = false; // textures stay compressed, see blocks.h
	inline int largest = 2048;        // the most pixels that a texture can be wide and tall
	inline int spare = 0;             // pixels that may still be unpacked in this frame
}
