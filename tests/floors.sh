#!/usr/bin/env bash
# Includes point down only. Run from the root.
floors=(engine foundation recognition games/kit shell games/frame 'games/[a-z]*' desktop tests)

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
done < <(grep -rn --include='*.h' --include='*.cpp' '^#include "' engine foundation recognition shell games desktop)
exit $status
