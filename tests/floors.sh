#!/usr/bin/env bash
# Includes point down only, and no family of games includes another. Run from the root.
floors=(engine foundation recognition shell games/kit games/frame 'games/[a-z]*' desktop tests)
families=6 # their floor

floor_of() {
    for floor in "${!floors[@]}"; do
        [[ $1 == ${floors[floor]}/* ]] && return
    done
    floor=0 # a library's header
}

status=0
while IFS='"' read -r place header _; do
    floor_of "$header" && included=$floor
    floor_of "${place%%:*}"
    ((included > floor)) && { echo "${place%:*} reaches up to $header"; status=1; }
    if ((included == families && floor == families)); then
        family=${place#games/}
        [[ $header == games/${family%%/*}/* ]] || { echo "${place%:*} reaches into another family: $header"; status=1; }
    fi
done < <(grep -rn --include='*.h' --include='*.cpp' '^#include "' engine foundation recognition shell games desktop)
exit $status
