#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

// The triangles that the water is drawn with: fine around its middle, and wider towards the horizon.
class SeaCarpet {
public:
    static constexpr float Reach = 1500;  // metres to each side

    SeaCarpet();

    size_t Count() const { return m_begins.size(); }
    // How many begin within so many metres. They are the first.
    size_t CountWithin(float metres) const;
    // With the shader in use.
    void Draw(size_t first, size_t count) const;

private:
    uint32_t m_arrays = 0;
    uint32_t m_buffers[2]{};
    std::vector<float> m_begins;  // how far out each triangle does
};
