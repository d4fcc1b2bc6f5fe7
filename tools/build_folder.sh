# Sourced by the commands that build. PRESET is one of CMakePresets.json, and its folder is build/PRESET.

# may_build PRESET: false, with a message, in a folder that one may only read, or where `sudo ./play` has left files of
# root's.
may_build() {
    mkdir -p "build/$1" 2>/dev/null && [[ -z $(find "build/$1" ! -writable -print -quit) ]] && return
    echo "You may not write to all of $PWD/build/$1, so nothing is built there" >&2
    return 1
}

# configure PRESET
configure() {
    local cache=build/$1/CMakeCache.txt
    # CMake refuses the cache of a folder that has been moved or copied since.
    grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$cache" || rm -f "$cache"
    cmake --preset "$1"
}
