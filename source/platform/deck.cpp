/*
 * Cuts a texture into equal cells and makes each a numbered frame, with texture corners as
 * fractions and a place relative to the prop; a single picture is just a sheet with one cell.
 */
#include "platform/deck.h"

#include <cmath>

Frame::Frame(Rect texture, Rect place)
	: corners{Vec{texture.left, texture.top}, Vec{texture.right, texture.top}, Vec{texture.right, texture.bottom},
		Vec{texture.left, texture.bottom}},
	  place(place)
{}

const Frame *Deck::Find(int number) const
{
	return number >= 1 && number <= int(frames.size()) ? &frames[number - 1] : nullptr;
}

Vec Deck::Size(int number) const
{
	const Frame *frame = Find(number);
	return frame ? Vec(frame->place.Width(), frame->place.Height()) : Vec();
}

DeckRef PictureDeck(const TextureRef &texture)
{
	return texture ? CellDeck(texture, {.size = {texture->width, texture->height}}) : nullptr;
}

DeckRef CellDeck(const TextureRef &texture, const Cells &cells)
{
	if(!texture || cells.size.x <= 0 || cells.size.y <= 0)
		return nullptr;
	// The cell size stands in only if both coordinates of the pitch are 0, so a caller who sets
	// one must set both.
	const Vec size = cells.size, pitch = cells.pitch == Vec() ? size : cells.pitch;
	// The last cell needs no gap after it: with room 100, size 30 and pitch 35, 70 / 35 + 1 gives
	// 3 cells, ending at 100.
	auto fit = [](double room, double size, double pitch) { return std::max(0, int((room - size) / pitch) + 1); };
	const int columns = cells.columns ? cells.columns : fit(texture->width - cells.start.x, size.x, pitch.x);
	const int rows = cells.rows ? cells.rows : fit(texture->height - cells.start.y, size.y, pitch.y);

	DeckRef deck = std::make_shared<Deck>();
	deck->texture = texture;
	for(int row = 0; row < rows; ++row)
		for(int column = 0; column < columns; ++column)
		{
			const Vec from = cells.start + pitch * Vec(column, row), to = from + size;
			const Vec whole{texture->width, texture->height};
			deck->frames.emplace_back(Rect{from.x / whole.x, to.y / whole.y, to.x / whole.x, from.y / whole.y},
				cells.place.value_or(Rect::Around(size)));
		}
	return deck;
}
