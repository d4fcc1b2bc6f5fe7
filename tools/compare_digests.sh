#!/bin/bash
# Builds the digest programs with each compiler, optimisation level and processor, and compares what they print. With a
# record file (.cr) as its argument, it compares what they make of that match only.
record=${1:+$(realpath "$1")}
cd "$(dirname "$0")/.." || exit
source tools/packages.sh
source tools/build_folder.sh
builds=(release digest-gcc-O0 digest-gcc-O3 digest-clang-O0 digest-clang-O3 digest-arm)

sources=(tests/digest/*.cpp)
[[ -z $record ]] || sources=(tests/digest/recorded_match.cpp)

unpack_libraries_for_arm || exit

# start BUILD PROGRAM [ARGUMENT]
start() {
    local emulator=()
    [[ $1 == digest-arm ]] && emulator=(qemu-arm -L build/arm-libraries)
    "${emulator[@]}" "build/$1/$2" ${record:+"$record"} "${@:3}"
}

run() {
    start "$1" "$2" >"build/$1/$2.txt" || { echo "$2 of $1 ended with exit code $?"; return 1; }
}

# Each build's programs run while the next one is compiled.
runs=()
for build in "${builds[@]}"; do
    configure "$build" >"build/$build.log" 2>&1 && cmake --build "build/$build" --target digests -- --quiet ||
        { cat "build/$build.log"; echo "$build doesn't build"; exit 1; }
    for source in "${sources[@]}"; do
        run "$build" "digest_$(basename "$source" .cpp)" &
        runs+=($!)
    done
done
result=0
for id in "${runs[@]}"; do wait "$id" || result=1; done
[[ $result == 0 ]] || exit 1

for source in "${sources[@]}"; do
    program=digest_$(basename "$source" .cpp)
    expected=build/${builds[0]}/$program.txt
    for build in "${builds[@]:1}"; do
        actual=build/$build/$program.txt
        difference=$(cmp "$expected" "$actual" 2>&1) && continue
        echo "$difference (< ${builds[0]}, > $build):"
        # A line reads "MOMENT: SUM". With that moment as its argument, a program lists the fields behind the sum.
        line=$(sed -n "${difference##* }p" "$expected")
        diff <(start "${builds[0]}" "$program" "${line%%:*}") <(start "$build" "$program" "${line%%:*}") |
            grep -m 12 '^[<>]' || sed -sn "${difference##* }p" "$expected" "$actual"
        result=1
    done
done
exit $result
