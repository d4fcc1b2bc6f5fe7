#!/bin/bash
# Builds the digest programs with each compiler, optimisation level and processor, and compares what they print.
cd "$(dirname "$0")/.." || exit
source tools/packages.sh
builds=(release digest-gcc-O0 digest-gcc-O3 digest-clang-O0 digest-clang-O3 digest-arm)

unpack_libraries_for_arm || exit

# start BUILD PROGRAM [ARGUMENT]
start() {
    local emulator=()
    [[ $1 == digest-arm ]] && emulator=(qemu-arm -L /usr/arm-linux-gnueabihf)
    "${emulator[@]}" "build/$1/$2" "${@:3}"
}

run() {
    start "$1" "$2" >"build/$1/$2.txt" || { echo "$2 of $1 ended with exit code $?"; return 1; }
}

# Each build's programs run while the next one is compiled.
runs=()
for build in "${builds[@]}"; do
    cmake --preset "$build" >"build/$build.log" 2>&1 && cmake --build "build/$build" --target digests -- --quiet ||
        { cat "build/$build.log"; echo "$build doesn't build"; exit 1; }
    for program in tests/digest/*.cpp; do
        run "$build" "digest_$(basename "$program" .cpp)" &
        runs+=($!)
    done
done
result=0
for id in "${runs[@]}"; do wait "$id" || result=1; done
[[ $result == 0 ]] || exit 1

for source in tests/digest/*.cpp; do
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
