# What the project needs from Debian 12 or 13, and how it gets there. Sourced by the commands at the root.

# The libraries are also fetched for ARM, with all that they need in turn.
libraries=(libfmt-dev libpugixml-dev libphysfs-dev libcli11-dev libasio-dev libcurl4-openssl-dev libglm-dev libsdl2-dev
    libsdl2-image-dev libgles-dev libegl1 libgl1-mesa-dri libfreetype-dev libharfbuzz-dev libfribidi-dev libutfcpp-dev
    libopenal-dev libcpp-httplib-dev liblua5.1-0-dev nlohmann-json3-dev)
libraries_to_test=(libgtest-dev libgmock-dev libbenchmark-dev libssl-dev)

packages_to_play=(g++ cmake ninja-build pkgconf "${libraries[@]}" fonts-inter fonts-droid-fallback
    fonts-material-design-icons-iconfont fonts-symbola fonts-dejavu-core ca-certificates)
packages_to_test=("${packages_to_play[@]}" "${libraries_to_test[@]}" clang-format-19 xvfb xauth xdotool x11-apps)
packages_to_lint=(clang-tidy-19)
packages_to_compare_builds=(clang-19 g++-arm-linux-gnueabihf qemu-user)

# install_packages PACKAGE...: silent when everything is there.
install_packages() {
    local missing=() package
    for package in "$@"; do
        [[ $(dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null) == installed ]] || missing+=("$package")
    done
    [[ ${#missing[@]} == 0 ]] && return

    echo "Installing ${missing[*]}"
    local as_root=()
    if [[ $(id -u) != 0 ]]; then
        if ! { command -v sudo && sudo true; } >/dev/null; then
            echo "Please install as root: apt-get install ${missing[*]}" >&2
            return 1
        fi
        as_root=(sudo)
    fi
    local apt=("${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=600)
    # A foreign source that doesn't answer is no reason to stop: the installation tells whether anything is missing.
    "${apt[@]}" update || true
    "${apt[@]}" install -y --no-install-recommends "${missing[@]}" >/dev/null
}

# The system's own library versions and those for ARM can't always be installed side by side, so the latter are only
# unpacked, into the build folder, with package lists of their own.
unpack_libraries_for_arm() {
    local folder=$PWD/build/arm-libraries wanted=("${libraries[@]}" "${libraries_to_test[@]}")
    [[ $(cat "$folder/done" 2>/dev/null) == "${wanted[*]}" ]] && return

    echo "Fetching ${wanted[*]} for ARM"
    rm -rf "$folder" build/digest-arm/CMakeCache.txt  # which says what was found there
    mkdir -p "$folder"/apt/{lists,cache/archives}/partial
    touch "$folder/apt/nothing-installed"
    local apt=(apt-get -qq -o APT::Architecture=armhf -o APT::Architectures=armhf -o Dir::State::Lists="$folder/apt/lists"
        -o Dir::State::status="$folder/apt/nothing-installed" -o Dir::Cache="$folder/apt/cache" -o APT::Sandbox::User="$(id -un)")
    "${apt[@]}" update || true
    "${apt[@]}" install -y --download-only --no-install-recommends "${wanted[@]}" >/dev/null || return
    local archive
    for archive in "$folder"/apt/cache/archives/*.deb; do
        # The cross compiler brings its own headers of C and C++.
        case ${archive##*/} in libc6-dev_* | libgcc-*-dev_* | libstdc++-*-dev_*) continue ;; esac
        dpkg-deb -x "$archive" "$folder" || return
    done
    [[ -e $folder/lib ]] || ln -s usr/lib "$folder/lib"  # the packages of Debian 13 have nothing outside usr
    rm -r "$folder/apt"
    echo "${wanted[*]}" >"$folder/done"
}
