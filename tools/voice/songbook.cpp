// Writes the table of the songs' titles and volumes for the game: songbook OUT.tbl SCORE.song …

#include <filesystem>
#include <fstream>
#include <iomanip>
#include <sstream>

int main(int count, char **arguments)
{
	std::ofstream book(arguments[1]);
	book << "{\n";
	for(int i = 2; i < count; ++i)
	{
		const std::filesystem::path path = arguments[i];
		book << "\t[" << std::quoted(path.stem().string()) << "] = {";
		std::ifstream score(path);
		for(std::string line; std::getline(score, line);)
		{
			std::istringstream in(line);
			std::string word, text;
			in >> word;
			std::getline(in >> std::ws, text);
			if(word == "title")
				book << " title = " << std::quoted(text) << ',';
			else if(word == "volume")
				book << " volume = " << text << ',';
		}
		book << " },\n";
	}
	book << "}\n";
	return book.good() ? 0 : 1;
}
