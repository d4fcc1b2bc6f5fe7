#!/bin/bash
# Finds includes that reach from a room into a later one.
cd "$(dirname "$0")/.." || exit
read -ra rooms < <(sed -n 's/^set(ROOMS \(.*\))$/\1/p' CMakeLists.txt)
[[ ${#rooms[@]} != 0 ]] || { echo "CMakeLists.txt names no rooms"; exit 1; }

result=0
for ((i = 0; i < ${#rooms[@]}; i++)); do
    later=$(IFS='|'; echo "${rooms[*]:i+1}|play")
    if grep -rnE "^ *# *include *[<\"](\.\./)*(${later#|})/" "src/${rooms[i]}" 2>/dev/null; then
        echo "src/${rooms[i]} may not know a later room"
        result=1
    fi
done
if grep -rnE '^ *# *include *[<"](\.\./)*(scheme|world|net|match)/' src/engine; then
    echo "src/engine may know only platform and base"
    result=1
fi
exit $result
