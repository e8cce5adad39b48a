// The main program of each family: paint-<family> <list of pictures> <album>

#include "album.h"

#include <exception>
#include <iostream>

int main(int count, char **arguments)
try
{
	if(count != 3)
		throw std::runtime_error("It needs the list of pictures and the album to write");
	Album album(ReadList(arguments[1]));
	PaintFamily(album);
	album.Save(arguments[2]);
}
catch(const std::exception &error)
{
	std::cerr << "paint: " << error.what() << '\n';
	return 1;
}
