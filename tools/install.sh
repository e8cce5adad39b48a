# Functions for play, check and .ci/run. They install the packages that this machine lacks, and run the build.

PLAY_PACKAGES="g++ cmake ninja-build lld pkg-config libsdl2-dev libepoxy-dev libbox2d-dev libfreetype-dev
	libharfbuzz-dev libfribidi-dev libpng-dev libvorbis-dev nlohmann-json3-dev libcurl4-openssl-dev zlib1g-dev libzstd-dev
	libfmt-dev libgtest-dev libcairo2-dev libfluidsynth-dev fluidr3mono-gm-soundfont vorbis-tools libgl1-mesa-dri libegl1"
CHECK_PACKAGES="$PLAY_PACKAGES xvfb xauth xdotool"

install_missing()
{
	local missing
	command -v dpkg-query >/dev/null || return 0 # elsewhere CMake names what is missing
	missing=$(for package in $*; do
		[ "$(dpkg-query -W -f '${db:Status-Status}' "$package" 2>/dev/null)" = installed ] || echo "$package"
	done)
	[ -n "$missing" ] || return 0
	missing=$(echo $missing)
	local line="apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing"
	echo "Installing: $missing"
	if [ "$(id -u)" = 0 ]; then
		bash -c "$line"
	elif command -v sudo >/dev/null; then
		sudo bash -c "$line"
	elif [ -t 0 ] && su -c "$line"; then
		:
	else
		echo "This needs root. Please run, as root:"
		echo "  $line"
		return 1
	fi
}

# Configures the build in the folder $1 with the other arguments, and again if the project was moved or copied since.
configure()
{
	local project=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$1/CMakeCache.txt" 2>/dev/null)
	[ "$project" -ef . ] || rm -f "$1/build.ninja"
	[ -f "$1/build.ninja" ] || cmake --fresh -S . -G Ninja -B "$@" >build/configure.log 2>&1 \
		|| { cat build/configure.log; return 1; }
}

# Builds the given targets and shows the progress. Without a terminal, all output goes to a file and is shown only if the
# build fails.
build()
{
	mkdir -p build
	configure build || return
	if [ -t 1 ]; then
		NINJA_STATUS="Building, %p: " ninja -C build "$@"
	else
		ninja -C build "$@" >build/build.log 2>&1 || { grep -v '^\[' build/build.log | tail -100; return 1; }
	fi
}
