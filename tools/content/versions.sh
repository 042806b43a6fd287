#!/usr/bin/env bash
# versions.sh FILE...: prints the definition of kVersions (frame/versions.h) for these files, named from the root.
#
# A unit is a header with its .cpp. Its version is a sum over its text and that of all the units which it includes,
# directly or not. The engine's files count as one unit. makers.h is not followed, as it leads to every maker.
set -euo pipefail

declare -A sums includes
for file in "$@"; do
    [[ $file == engine/* ]] && unit=engine || unit=${file%.*}
    sums[$unit]+=$(sha1sum <"$file")
    includes[$unit]+=" $(sed -nE 's/^#include "(engine)\/.*/\1/p; s/^#include "(.*)\.h".*/\1/p' "$file")"
done

# Adds to `reached`.
reach() {
    local unit
    for unit in "$@"; do
        [[ -v reached[$unit] || $unit == */makers ]] && continue
        reached[$unit]=${sums[$unit]:-}
        reach ${includes[$unit]:-}
    done
}

echo '#include "tools/content/frame/versions.h"'
echo 'const std::map<std::string_view, std::string_view> content::kVersions = {'
for unit in $(printf '%s\n' "${!sums[@]}" | grep '^tools/content/.*/' | LC_ALL=C sort); do
    declare -A reached=()
    reach "$unit"
    sum=$(printf '%s\n' "${reached[@]}" | LC_ALL=C sort | sha1sum)
    echo "    {\"${unit#tools/content/}\", \"${sum:0:16}\"},"
done
echo '};'
