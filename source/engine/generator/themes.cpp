/*
 * Reads the table of themes once, at the first question about one, and hands out references to its
 * rows. The current record names the themes for forest and flowers; where it names several, one is
 * drawn at each call, so two calls may give different looks.
 */
#include "engine/campaign.h"
#include "engine/generator/builders.h"
#include "engine/util.h"

#include <stdexcept>

// The looks of the land, by the names that records give them: a row of maps/themes.tbl each.

static const std::map<std::string, TileSet Theme::*> &Lists()
{
	// A new list needs an entry here, or ReadThemes passes over its column.
	static const std::map<std::string, TileSet Theme::*> lists{{"trees", &Theme::trees}, {"bushes", &Theme::bushes},
		{"ferns", &Theme::ferns}, {"logs", &Theme::logs}, {"stumps", &Theme::stumps}, {"rocks", &Theme::rocks},
		{"great_rocks", &Theme::great_rocks}, {"pebbles", &Theme::pebbles}, {"bouquets", &Theme::bouquets},
		{"flowers", &Theme::flowers}, {"lilies", &Theme::lilies}, {"blocks", &Theme::blocks},
		{"low_blocks", &Theme::low_blocks}, {"obstacles", &Theme::obstacles}, {"ground", &Theme::ground}};
	return lists;
}

static std::map<std::string, Theme> ReadThemes()
{
	const TableRead read = LoadTable("maps/themes.tbl");
	if(!read)
		throw std::runtime_error(read.error);
	std::map<std::string, Theme> themes;
	for(const auto &[key, row] : read.table.Fields())
	{
		Theme &theme = themes[std::get<std::string>(key)];
		theme.forest_shapes = ReadAs<TextList>(row["shapes"]).value_or(TextList());
		for(const auto &[name, list] : Lists())
			for(const Table &tile : row[name].List())
				(theme.*list).push_back(std::uint32_t(tile.Number()));
	}
	return themes;
}

static const std::map<std::string, Theme> &Themes()
{
	// The map never changes after this, so references to its themes stay valid.
	static const std::map<std::string, Theme> themes = ReadThemes();
	return themes;
}

bool Generator::IsTheme(const std::string &name) { return Themes().contains(name); }

const Theme &Generator::FindTheme(const std::string &name)
{
	static const Theme none;
	const auto found = Themes().find(name);
	if(found != Themes().end())
		return found->second;
	// The caller still gets a theme, but one with empty lists, so check a list before drawing from
	// it, as AddStump does.
	Campaign::Lacks("the theme " + name);
	return none;
}

const Theme &Generator::GetForest()
{
	const TextList names = Record.segment_forest_theme();
	return FindTheme(names.empty() ? "forest-A" : util::random_set(names));
}

const Theme &Generator::GetForestFlowers()
{
	const TextList names = Record.segment_flowers_theme();
	return names.empty() ? GetForest() : FindTheme(util::random_set(names));
}

TileSet Generator::Both(TileSet one, const TileSet &other)
{
	// `one` is a copy, so the lists of a theme can be joined without changing them.
	one.insert(one.end(), other.begin(), other.end());
	return one;
}
