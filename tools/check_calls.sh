#!/bin/bash
# Finds calls that the rules may not make, because their results differ from one machine to the next.
cd "$(dirname "$0")/.." || exit
folders=(src/world src/net src/match src/base/math)

# Each entry is: refuse PATTERN "why, and what to use instead" [EXEMPT...]
# PATTERN is a Perl expression; `call` makes one from names of functions. EXEMPT is how the path of an exempt file
# begins.
the_list() {
    refuse "$(call '(a?(sin|cos|tan)h?|atan2|sincos)[fl]?')" \
        "The system's trigonometry differs in its last bits. Use base/math/trig.h."
    refuse "$(call '(pow|exp(2|10|m1)?|log(2|10|1p)?|cbrt|hypot|erfc?|[lt]gamma|fma|lerp)[fl]?')" \
        "The system's powers, logarithms and blends differ in their last bits. Write them out with + - * /."
    # base/math guards the root against negative arguments.
    refuse "$(call 'sqrt[fl]?')" \
        "The root of a negative number is a NaN, whose bits differ. Use the roots of base/math." \
        src/base/math/
    refuse '\blong double\b' \
        "A long double has another size on ARM. Use double."

    # The result of a match tells its date.
    refuse "\bchrono\b|$(call 'time|clock|clock_gettime|gettimeofday|timespec_get|(local|gm)time(_r)?')" \
        "Every machine has its own clock. Use the time of the match." \
        src/match/result/scoring.cpp
    # Heartbeats, round trips and resending go by real time.
    refuse '\bClock::' \
        "Every machine has its own clock. Use the time of the match." \
        src/net/links/ src/net/messages/link_messages.h src/net/connections/udp_connection.cpp
    # A match decides by the frames when its next tick is due, and how long it loads and shows its end.
    refuse '\bFrameTime\b' \
        "Every machine draws its frames at its own pace. Use the time of the tick." \
        src/match/

    # ClientChance takes its seed from the system.
    refuse "<random>|\b(random_device|mt19937(_64)?|\w+_distribution)\b|$(call 's?rand(om|_r)?|[dlm]rand48|getrandom|(random_)?shuffle|sample')" \
        "The system's random numbers differ. Draw from the match's mMT, or from ClientChance() for what is only shown." \
        src/base/math/random.cpp
    refuse '\bSecureRandom\b' \
        "SecureRandom is for keys. Draw from the match's mMT." \
        src/net/wire/key_exchange.cpp

    # The match flow also reads tables before there is a match; a MatchWorld's own Scp is the match's. The
    # links read how slow a round trip may be.
    refuse '(?<![.>])\b(Scp<|SchemeManager\b)' \
        "The tables may be loaded anew during a match. Use the match's own: Match().Scp<>()." \
        src/match/ src/world/match_world.cpp src/world/factories.cpp src/world/rules.cpp src/net/links/net_client.cpp

    # A match copies the settings that all clients share. The others decide what a player sees, and how links encipher.
    refuse '\bGlobalConfig\b' \
        "Every client has its own settings. Use those of the match: Match().mSettings." \
        src/match/dungeon.cpp src/match/phases/scene_loading.cpp src/net/wire/cipher.cpp \
        src/world/buff/effects/screen_buffs.cpp src/world/control/dog_states.cpp src/world/hero/skin.cpp

    refuse '\bunordered_(multi)?(map|set)\b' \
        "The order of a hash table differs between libraries. Use a vector, std::map or std::set."
    refuse "$(call 'q?sort|partial_sort(_copy)?|nth_element|partition')" \
        "Equal elements end in an order that differs between libraries. Use std::stable_sort or std::stable_partition."
    # No two entries of the path finder's open list compare equal.
    refuse "\bpriority_queue\b|$(call '(make|push|pop|sort)_heap')" \
        "Equal elements leave a heap in an order that differs between libraries. Use std::multimap." \
        src/world/pitch/path_finding.cpp
}

# Matches the names after std:: or ranges::, and their calls as free functions.
call() { echo "\b(std|ranges)::($1)\b|(?<![\w.]|->)($1) *\("; }

# Every line as FILE:NUMBER:CODE, without comments and quoted texts.
code=$(find "${folders[@]}" \( -name '*.cpp' -o -name '*.h' \) -exec perl -0777 -ne '
    s{ //[^\n]* | /\*.*?\*/ | \bR"(\w*)\(.*?\)\1" | "(\\.|[^"\\])*" | \B\x27(\\.|[^\x27\\])+\x27 }{ $& =~ tr/\n//cdr }gsex;
    my $number = 0;
    print "$ARGV:", ++$number, ":$_\n" for split /\n/' {} +) || exit

result=0
refuse() {
    local found exempt
    found=$(grep -P "^[^:]*:\d+:.*($1)" <<<"$code")
    [[ $? -le 1 ]] || exit
    for exempt in "${@:3}"; do
        grep -q "^$exempt" <<<"$found" || { echo "$0 exempts $exempt, which doesn't need it: $2"; result=1; }
        found=$(grep -v "^$exempt" <<<"$found")
    done
    [[ -z $found ]] && return
    printf '%s\n    %s\n' "$found" "$2"
    result=1
}
the_list
exit $result
