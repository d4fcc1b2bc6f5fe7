# 32-bit ARM, the phones' processor. tools/packages.sh unpacks the libraries for it into build/arm-libraries.
set(CMAKE_SYSTEM_NAME Linux)
set(CMAKE_SYSTEM_PROCESSOR arm)
set(CMAKE_CXX_COMPILER arm-linux-gnueabihf-g++)
set(CMAKE_CROSSCOMPILING_EMULATOR qemu-arm -L /usr/arm-linux-gnueabihf)

set(CMAKE_FIND_ROOT_PATH ${CMAKE_CURRENT_LIST_DIR}/../build/arm-libraries)
set(CMAKE_FIND_ROOT_PATH_MODE_PROGRAM NEVER)
set(CMAKE_FIND_ROOT_PATH_MODE_PACKAGE ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_LIBRARY ONLY)
set(CMAKE_FIND_ROOT_PATH_MODE_INCLUDE ONLY)
set(ENV{PKG_CONFIG_SYSROOT_DIR} ${CMAKE_FIND_ROOT_PATH})
set(ENV{PKG_CONFIG_LIBDIR} ${CMAKE_FIND_ROOT_PATH}/usr/lib/arm-linux-gnueabihf/pkgconfig:${CMAKE_FIND_ROOT_PATH}/usr/share/pkgconfig)

# The unpacked libraries need further ones, which lie in two folders. Only the older kind of search path, which
# --disable-new-dtags asks for, also holds for the libraries that a library needs.
set(LIBRARY_FOLDERS ${CMAKE_FIND_ROOT_PATH}/usr/lib/arm-linux-gnueabihf:${CMAKE_FIND_ROOT_PATH}/lib/arm-linux-gnueabihf)
set(CMAKE_EXE_LINKER_FLAGS_INIT "-Wl,--disable-new-dtags,-rpath,${LIBRARY_FOLDERS},-rpath-link,${LIBRARY_FOLDERS}")
