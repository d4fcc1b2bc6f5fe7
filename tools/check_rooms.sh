#!/bin/bash
# Finds includes that reach from a room into a later one, into one that CMakeLists.txt hides from it, or into standin.
cd "$(dirname "$0")/.." || exit
read -ra rooms < <(sed -n 's/^set(ROOMS \(.*\))$/\1/p' CMakeLists.txt)
[[ ${#rooms[@]} != 0 ]] || { echo "CMakeLists.txt names no rooms"; exit 1; }

result=0
for ((i = 0; i < ${#rooms[@]}; i++)); do
    read -ra hidden < <(sed -n "s/^set(HIDDEN_FROM_${rooms[i]} \(.*\))$/\1/p" CMakeLists.txt)
    unknown=("${hidden[@]}" "${rooms[@]:i+1}" play standin)
    if grep -rnE "^ *# *include *\"(\.\./)*($(IFS='|'; echo "${unknown[*]}"))/" "src/${rooms[i]}" 2>/dev/null; then
        echo "src/${rooms[i]} may not know these rooms: ${unknown[*]}"
        result=1
    fi
done
exit $result
