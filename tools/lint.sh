#!/bin/bash
# Runs the checks of .clang-tidy on all that the release build compiles, but for the tests. Configure that build first.
cd "$(dirname "$0")/.." || exit
not_tests="^(?!.*/tests/\w+/[\w/]+\.cpp$|.*/test_\w+\.dir/)"
# The compilers' own warnings are left to the builds.
run-clang-tidy-19 -p build/release -quiet -extra-arg=-w "$not_tests" >build/lint.log 2>&1 && exit
# A finding in a header comes once from each batch that includes it.
grep -E '(^|: )error: ' build/lint.log | sort -uV | grep . || tail build/lint.log
echo "build/lint.log has the details."
exit 1
