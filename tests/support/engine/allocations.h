#pragma once

#include <cstddef>

// How often this thread has called operator new. Nothing is counted under the address sanitiser, whose own operator new
// finds more faults.
size_t AllocationCount();
