#include "platform/render.h"

#include "platform/image.h"

namespace Render {
	Costs costs;

	bool Start() { return false; }
	void Stop() {}
	bool Ready() { return false; }
	void Begin(int, int, Colour) {}
	void Draw(const Layer &) {}
	void End() {}
	void GrabNext(std::function<void(const Image &)>) {}

	struct Buffer::Target
	{
	};
	Buffer::Buffer(int, int) {}
	Buffer::~Buffer() = default;
	void Buffer::Draw(const std::vector<const Layer *> &) {}
	Image Buffer::Read() const { return {}; }
}
