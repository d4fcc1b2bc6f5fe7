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
    # CMake refuses the caches of a folder that has been moved or copied since.
    grep -LsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" build/*/CMakeCache.txt | xargs -rd '\n' rm -f
    # After a clock was set back, files are dated in the future, and the build takes them for changed again and again.
    # Those that another build is writing now are left alone.
    find ./* -newermt "10 seconds" -exec touch -c {} +
    cmake --preset "$1"
}
