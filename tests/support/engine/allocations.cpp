#include "support/engine/allocations.h"

#include <cstdlib>
#include <new>

namespace {

thread_local size_t allocationCount = 0;

}  // namespace

size_t AllocationCount() {
    return allocationCount;
}

#if !defined(__SANITIZE_ADDRESS__) && !defined(__SANITIZE_THREAD__)
// Inlined, these would look to the compiler like new paired with free.
[[gnu::noinline]] void* operator new(size_t size) {
    ++allocationCount;
    if (void* memory = std::malloc(size > 0 ? size : 1)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
#endif
