#pragma once

#include <cstddef>
#include <vector>

namespace vellicor::engine {

class Texture;

// Knows the textures on the graphics card, and keeps them to a budget. Templates and records hold sprites long after they
// were seen, so those that were drawn longest ago give way to new ones; the TextureLoader brings them back when they are
// drawn again. What can't be unpacked again stays, as does all that is on the screen.
class TextureMemory {
public:
    static constexpr size_t Budget = 112 << 20;

    void Add(const Texture* texture);
    void Remove(const Texture* texture);
    // Call this before textures of that size come.
    void MakeRoom(size_t bytes);
    size_t Bytes() const;

private:
    std::vector<const Texture*> _textures;
};

}  // namespace vellicor::engine
