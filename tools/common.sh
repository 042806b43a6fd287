# What ./run, ./test and ./bench share. JOBS limits how many compilers and tests run at once.
set -euo pipefail

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd -P)
jobs=${JOBS:-$(nproc)}

# With these, every checkout on the machine finds the others' compiled files. The cache must not tell a precompiled
# header by its preprocessed source: where an older one lies, that names the older one instead of its text.
export CCACHE_BASEDIR=$root CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_DEPEND=1

say() { echo "$*" >&2; }
fail() { say "$*"; exit 1; }

# Prints the comment at the head of the running script.
usage() { sed -n '2,/^[^#]/s/^# //p' "$0"; }

# apt_get ARGUMENT...: waits while another program installs packages, as a new machine does by itself.
apt_get() {
    local errors waits=
    until errors=$($sudo env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" 2>&1 >&3); do
        [[ $errors == *"Could not get lock"* ]] || { say "$errors"; return 1; }
        [[ $waits ]] || say "Another program is installing packages. Waiting for it."
        waits=yes
        sleep 2
    done 3>&2
}

install_missing() {
    local wanted missing sudo=
    if ! command -v dpkg-query >/dev/null; then
        say "This is no Debian, so nothing is installed for you. tools/packages.txt lists what is needed."
        return
    fi
    wanted=$(sed 's/#.*//' "$root/tools/packages.txt" | grep -oE '[^[:space:]]+' | sort -u)
    missing=$(comm -23 <(echo "$wanted") \
        <(dpkg-query -Wf '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u) | xargs)
    [[ -z $missing ]] && return

    local by_hand="Have root run this, then try again:"$'\n'"    apt-get update && apt-get install --no-install-recommends $missing"
    if [[ $EUID != 0 ]]; then
        command -v sudo >/dev/null || fail "Packages are missing, and there is no sudo to install them. $by_hand"
        sudo=sudo
    fi
    say "Installing what is missing${sudo:+, with sudo}: $missing"
    apt_get update && apt_get install -y --no-install-recommends $missing ||
        fail "The packages could not be installed. $by_hand"
}

# Reads ninja's output. A terminal gets a line that counts the steps; anything else only the news that there is work.
show_progress() {
    local line began=
    while IFS= read -r line; do
        [[ $line =~ ^\[([0-9]+)/([0-9]+)\]\ (Building|Linking) ]] || continue
        if [[ -t 2 ]]; then
            printf '\rBuilding (%s): step %s of %s ' "$1" "${BASH_REMATCH[@]:1:2}" >&2
        elif [[ -z $began ]]; then
            say "Building ($1)."
        fi
        began=yes
    done
    if [[ $began && -t 2 ]]; then say; fi
}

# build FLAVOUR [TARGET...]: FLAVOUR is desk, asan or tsan; the result lies in build/FLAVOUR.
build() {
    local flavour=$1 dir=$root/build/$1
    shift
    mkdir -p "$dir" 2>/dev/null && [[ -w $dir ]] ||
        fail "You may not write to $dir. Make it yours, or work in a clone of your own."
    # CMake writes the checkout's place into all that it makes.
    if [[ -f $dir/CMakeCache.txt ]] && ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$dir/CMakeCache.txt"; then
        say "This checkout has been moved or copied, so build/$flavour is made anew."
        rm -rf "$dir" && mkdir "$dir"
    fi
    if [[ ! -f $dir/build.ninja ]]; then
        say "Setting up the build ($flavour). The first one takes a few minutes."
        cmake -S "$root" -B "$dir" -G Ninja -DFLAVOUR="$flavour" >"$dir/build.log" 2>&1 ||
            { cat "$dir/build.log" >&2; fail "The build could not be set up; the reason is above."; }
    fi
    flock "$dir" ninja -C "$dir" -j "$jobs" "$@" 2>&1 | tee "$dir/build.log" | show_progress "$flavour" ||
        { grep -m 60 -vE '^(\[[0-9]+/[0-9]+\]|ninja: (Entering|build stopped)|FAILED: |ccache |: &&)' "$dir/build.log" >&2 ||
              tail -n 5 "$dir/build.log" >&2
          fail "The build failed. All its messages are in build/$flavour/build.log."; }
}

# Turns assets/ and packs/ into build/content and build/packs. Its program is one of the desk flavour's.
make_content() {
    JOBS=$jobs "$root/build/desk/zelto-content" "$root" || fail "The content could not be made; the reason is above."
}
