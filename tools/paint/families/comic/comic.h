#pragma once

// What the pages of Granny's comic book share: panels, actors and scenery.

#include "bosses.h"
#include "land.h"
#include "machines.h"
#include "people.h"

#include <string>

constexpr double HIGH = 154; // of every panel
constexpr Color NIGHT = Mix(Mix(BLUE, DUSK, .4), INK, .5), GREY_SKY = Mix(STONE, GLASS, .3),
				EVENING = Mix(ORANGE, ROSE, .4), PAPER = Mix(WHITE, STRAW, .2), TOWN = Mix(STEEL, BLUE, .25);
constexpr Face HAPPY{.smile = 1}, LAUGH{.smile = 1, .mouth = .8}, ASLEEP{.lids = 1, .smile = .3}, BEHIND{.marks = AWAY};

// The characters of the book. Those of long ago look like today's, but awake, with hats and bright clothes. There is
// always an orange under the boy's hat.
extern const Person FARMER, WOMAN, NEIGHBOUR, BOY, OLD;
extern const Person STAR; // Tillwick, washed for the square one: white boots, pale dungarees

// A panel is drawn from its lower left corner.
struct Panel
{
	Pen &pen;
	double wide;

	void Air(Color low, Color high) const;
	void Hills(double horizon, Color color) const;
	void Ground(double high, Color color) const { pen.Rect({-5, -5}, {wide + 5, high}, 0).Flat(color); }
	void Wash(Color color) const { pen.Rect({-5, -5}, {wide + 5, HIGH + 5}, 0).Flat(color); } // over all that is there
	void Rays(Point middle, double reach, int count, Color color) const;
	void Stars(int count) const;
	void Someone(const Person &person, Point at, double size, Pose pose, const Face &face, bool left = false) const;
	void Thing(Point at, double size, const Draw &draw, bool left = false) const;
	void Hat(const Person &person, Point at, double size, const Pose &pose, bool left = false, double larger = 1) const;
	void Boy(Point at, double size, const Pose &pose, const Face &face, bool left = false) const; // hat and all
	void Crowd(double y, double size, int count, const Face &face, bool step) const;
	void Paint(const std::function<void(const Panel &)> &scene) const;     // with a rim as drawn by an old hand
	void PaintOver(const std::function<void(const Panel &)> &scene) const; // what moves over it; the rim stays free

private:
	Pen &Rim() const;
};
using Scene = std::function<void(const Panel &)>;

// A page with its panels, and the pictures that move over them, painted where they come to rest.
struct Page
{
	struct Drawn
	{
		double wide;
		Scene scene;
		Scene small{}; // on the thumbnail, where parts of the panel lie in other pictures
	};
	struct Over
	{
		int panel;
		std::string name;
		Scene scene;
	};
	std::string key;
	std::vector<Drawn> panels;
	std::vector<Over> over{};
};
Scene Light(Point at, double rx, double ry, Color color);
Scene Lights(const std::vector<Point> &places, double size, Color color);
Scene Solid(const std::function<void(Pen &)> &draw);

std::vector<Page> ValleyPages(); // 1 to 4
std::vector<Page> TownPages();   // 5 to 9
std::vector<Page> MintPages();   // 10 to 12
std::vector<Page> GrannyPages(); // 13 to 15

// Scenery.
void Wall(const Panel &panel, Color color, double floor);
void Fence(const Panel &panel, double y, double gap = 400); // with a gap to step through
void House(Pen &pen, Point at, double size);
enum class Hour { day, morning, autumn, night, snow };
void Garden(const Panel &panel, Hour hour, double house = 40, double gap = 400); // Granny's
void Kitchen(const Panel &panel, bool candle = false);                           // hers, too
void Towers(const Panel &panel, double y, double high, Color light);             // the square one's town
Point Roof(const Panel &panel, double y, double high, int tower);                // of one of the ten
void Stage(const Panel &panel, double x, double step, double cone = 1);          // a lamp over a step
constexpr double STAGE_FLOOR = 16;
void GlassBox(const Panel &panel, double from, double to, double light = 1); // a glass box with a view
void View(const Panel &panel, double from, double to, double low, double high);
void Paving(const Panel &panel, double mud, double wide, double light); // the foot of a tower, one stone missing
void RollingView(Pen &pen, int layer); // the same, in four layers that roll past; 0 is the sky
constexpr double ROLLS = 158;          // the width after which they begin again
void Gate(Pen &pen, Point at, double size, bool open);

// Things.
void DrawSheet(Pen &pen, Point at, double size, const Draw &shown); // a poster with anything on it
void CrossOut(Pen &pen, Point middle, double size);
void Poster(Pen &pen, Point at, double size, int kind); // 0: an orange, crossed out; 1 to 3: a symbol
void Prints(const Panel &panel, Color color, const Draw &shown);
void Basket(Pen &pen, Point at, double size, Color fruit);
void Chair(Pen &pen, Point at, double size);
void SoupPot(Pen &pen, Point at, double size); // it steams
void Steam(Pen &pen, Point at, double size);
void Bowl(Pen &pen, Point at, double size);
void DrawBall(Pen &pen, const Face &face = {.lids = -.3, .smile = .7, .marks = PUFFED}); // Tillwick full of mints
void DrawBed(Pen &pen, int flowers = 6); // a flower bed is a bed; the flowers have moved over
void Puff(Pen &pen, Point at, double size, Color color);
void Bubble(Pen &pen, Point middle, Point half, Point mouth);    // to speak
void Thought(Pen &pen, Point middle, Point half, Point head);    // with small ones leading there
void Cardboard(Pen &pen);                                        // Tillwick, once more
void Hoes(const Panel &panel, double y, double size, int count); // a sea of them, held up by people from behind
void Lamp(const Panel &panel, double x);                         // an examining one, with its cone
void BareHeaded(const Panel &panel, Point at, double size, const Face &face, bool left = false); // the boy, hat in hand
void Symbols(Pen &pen, Symbol symbol, int count, Point low, Point high, double size);            // a heap
void Sparkle(Pen &pen, Point at, double size);
void Silhouette(Pen &pen, Color color, const Draw &draw, const Draw &without = {});
void Drone(const Panel &panel, Point at, double size, int facing, Symbol symbol = Symbol::square);
void SquareOne(const Panel &panel, Point at, double size); // always the same grin
void Ladle(Pen &pen, Point at, double size, double turn);
void Notebook(Pen &pen, Point at, double size);
void Suitcase(Pen &pen, Point at, double size);
void Seed(Pen &pen, Point at, double size);
void Sprout(Pen &pen, Point at, double size);
void Drop(Pen &pen, Point at, double size, Color color);
void Boot(Pen &pen, Point at, double size, Color color, double turn = 0);
void Picket(Pen &pen, Point at, double size, double turn = 0);
