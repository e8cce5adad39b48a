/*
 * Checks how a Fitter places and scales a camera so that its anchors fill the viewport without
 * leaving the bounds. `Snap` gets there at once, whereas `Step`, called by hand or through the
 * action tree, goes part of the way.
 */
#include "harness.h"

#include "platform/fitter.h"

struct Cameras : testing::Test
{
	Viewport viewport; // 640 by 360
	PropRef camera = std::make_shared<Prop>(), place = std::make_shared<Prop>();
	Fitter fitter{viewport, camera};

	AnchorRef Add(const PropRef &at, Rect rect = {})
	{
		return fitter.anchors.emplace_back(std::make_shared<Anchor>(Anchor{at, rect}));
	}
};

TEST_F(Cameras, ShowAllAnchorsWithinTheBounds)
{
	PropRef boss = std::make_shared<Prop>();
	boss->location = {900, 0};
	struct
	{
		bool both;
		std::optional<Rect> bounds;
		Vec at;
		// The larger ratio of anchors to viewport decides. The first anchor is 200 high: 200 / 360
		// = 100 / 180. With the boss, they reach from -100 to 900: 1000 / 640, centred on 400.
		double scale;
	} const cases[] = {
		{false, {}, {0, 0}, 100 / 180.},
		{true, {}, {400, 0}, 1000 / 640.},
		{false, Rect{-50, -500, 1000, 500}, {-50 + 320 * 100 / 180., 0}, 100 / 180.},
		// The bounds are smaller than the view that shows both, so the camera comes nearer.
		{true, Rect{-100, -90, 2000, 90}, {220, 0}, .5},
	};
	Add(place, Rect::Around({200, 200}));
	for(const auto &each : cases)
	{
		// Keeps the anchor of `place` and drops the boss of the previous case.
		fitter.anchors.resize(1);
		if(each.both)
			Add(boss);
		fitter.bounds = each.bounds;
		fitter.Snap();
		EXPECT_EQ(fitter.Distance(), 0);
		EXPECT_NEAR(camera->scale.x, each.scale, 1e-6);
		if(each.both && each.bounds)
			EXPECT_GE(camera->location.x - 320 * camera->scale.x, each.bounds->left - 1e-9);
		else
			EXPECT_NEAR(camera->location.x, each.at.x, 1e-6);
		EXPECT_NEAR(camera->location.y, each.at.y, 1e-6);
	}
}

// The camera moves after everything else in a step, whichever was started first.
TEST_F(Cameras, StepAfterAllElseAndOnlyPartOfTheWay)
{
	ActionRef root = Action::Root();
	Add(place);
	fitter.nearest = 1;
	// Started before the movement on purpose. If it also ran first, `place` would still be at 0 in
	// the first step and the camera wouldn't move.
	fitter.Start(*root);
	root->Move(place, {600, 0}, 10, Ease::linear);
	root->Advance();
	EXPECT_NEAR(camera->location.x, 1, 1e-6);
	root->Advance();
	fitter.damper = .75;
	root->Advance();
	EXPECT_NEAR(camera->location.x, 2.25, 1e-6);
	fitter.damper = 1;
	root->Advance();
	EXPECT_NEAR(camera->location.x, 2.25, 1e-6);
	fitter.damper = .5;
	place->location = {};
	root->Destroy();
	for(int i = 0; i < 20; ++i)
		fitter.Step();
	EXPECT_EQ(fitter.Distance(), 0) << "it gets there";
}
