# What ./run, ./test and ./bench share. JOBS limits how many compilers and tests run at once.
set -euo pipefail

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
jobs=${JOBS:-$(nproc)}

# With these, every checkout on the machine finds the others' compiled files.
export CCACHE_BASEDIR=$root CCACHE_NOHASHDIR=1

say() { echo "$*" >&2; }
fail() { say "$*"; exit 1; }

install_missing() {
    local wanted missing sudo=
    wanted=$(sed 's/#.*//' "$root/tools/packages.txt" | grep -oE '[^[:space:]]+' | sort -u)
    missing=$(comm -23 <(echo "$wanted") \
        <(dpkg-query -Wf '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [[ -z $missing ]] && return
    say "Installing what is missing:" $missing
    [[ $EUID == 0 ]] || sudo=sudo
    { $sudo apt-get update -qq &&
        $sudo env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing; } >&2 ||
        fail "The packages could not be installed. Install them by hand, then try again."
}

# build FLAVOUR [TARGET...]: FLAVOUR is desk, asan or tsan; the result lies in build/FLAVOUR.
build() {
    local flavour=$1 dir=$root/build/$1
    shift
    mkdir -p "$dir"
    if [[ ! -f $dir/build.ninja ]]; then
        say "Building ($flavour) for the first time. This takes a few minutes."
        cmake -S "$root" -B "$dir" -G Ninja -DFLAVOUR="$flavour" >"$dir/build.log" 2>&1 ||
            { cat "$dir/build.log" >&2; fail "The build could not be set up; the reason is above."; }
    fi
    flock "$dir" ninja -C "$dir" -j "$jobs" "$@" >"$dir/build.log" 2>&1 ||
        { grep -vE '^(\[[0-9]+/[0-9]+\]|ninja: Entering|ccache |: &&)' "$dir/build.log" | head -n 60 >&2
          fail "The build failed. All its messages are in build/$flavour/build.log."; }
}

# Turns assets/ and packs/ into build/content and build/packs. Its program is one of the desk flavour's.
make_content() {
    JOBS=$jobs "$root/build/desk/zelto-content" "$root" || fail "The content could not be made; the reason is above."
}
