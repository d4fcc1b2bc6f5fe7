#!/bin/bash
# Finds C++ files that aren't formatted as .clang-format says.
cd "$(dirname "$0")/.." || exit
mapfile -t unformatted < <(
    find src standin tests bench tools content \( -name '*.cpp' -o -name '*.h' \) -print0 2>/dev/null |
        xargs -0 -r -n 16 -P "$(nproc)" clang-format-19 --dry-run 2>&1 |
        sed -n 's/^\([^ :]*\):[0-9].*warning: .*/\1/p' | sort -u
)
[[ ${#unformatted[@]} == 0 ]] && exit
echo "To mend it: clang-format-19 -i ${unformatted[*]}"
exit 1
