#include "engine/pool.h"

#include <memory_resource>

namespace {
// Never destroyed: objects may outlive main.
std::pmr::memory_resource& Memory() {
#if __has_feature(address_sanitizer)
    return *std::pmr::new_delete_resource();  // the sanitizer sees more when each thing has memory of its own
#else
    static auto& pool = *new std::pmr::unsynchronized_pool_resource;
    return pool;
#endif
}
}  // namespace

void* Pool::Take(size_t size) { return Memory().allocate(size); }
void Pool::Return(void* memory, size_t size) { Memory().deallocate(memory, size); }
