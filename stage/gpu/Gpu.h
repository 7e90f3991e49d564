#pragma once

#include "stage/gpu/DrawList.h"
#include "stage/gpu/Gl.h"

#include <memory>
#include <unordered_set>

namespace device {
struct Image;
}

namespace stage {

/// The names of all textures of one Gpu.
struct GpuTextures {
    std::unordered_set<unsigned> used;
    /// Their last user is gone. They may still be part of the frame that is being made, so they wait for its end.
    std::vector<unsigned> unused;
};

struct GpuTexture {
    GpuTexture(unsigned n, bool has, std::shared_ptr<GpuTextures> a) : name(n), hasMipmaps(has), all(std::move(a))
    {
        all->used.insert(name);
    }
    GpuTexture(const GpuTexture&) = delete;
    ~GpuTexture()
    {
        all->used.erase(name);
        all->unused.push_back(name);
    }

    const unsigned name;
    const bool hasMipmaps;
    const std::shared_ptr<GpuTextures> all;
};

/// A picture that can be drawn on, and then drawn with.
struct RenderTarget {
    unsigned framebuffer = 0;
    unsigned texture = 0;
    int width = 0;
    int height = 0;
    bool isInUse = false;
};

/// Everything that is kept on the graphics processor for one context. A new context gets a new Gpu. All textures go
/// with it, also those that are still used.
class Gpu {
public:
    explicit Gpu(const device::Window& window);
    ~Gpu();
    Gpu(const Gpu&) = delete;

    std::shared_ptr<GpuTexture> upload(const device::Image& image, bool hasMipmaps);
    bool owns(const GpuTexture& texture) const { return texture.all == _textures; }
    /// The sampler object for these settings.
    unsigned sampler(int smoothing, bool hasMipmaps, bool isRepeating) const
    {
        const int kind = smoothing == 0 ? 0 : hasMipmaps ? smoothing + 1 : 1;
        return _samplers[static_cast<std::size_t>(kind * 2 + isRepeating)];
    }
    const GpuTexture& whitePixel() const { return *_whitePixel; }

    /// At least this large. In use until given back.
    RenderTarget& borrowTarget(int width, int height);

    void draw(const DrawList& list);
    /// Frees the textures whose last user is gone. Not before everything that may show them was drawn.
    void endFrame();
    device::Image read(const RenderTarget& target, int width, int height);

    /// After the context was lost: there is nothing left to free.
    void abandon() { _isAbandoned = true; }

private:
    struct Program {
        unsigned name = 0;
        int view = 0;
        int blur = 0;
    };

    unsigned compile(unsigned type, const std::string& source) const;
    Program makeProgram(const std::string& main, std::size_t textures) const;
    const Program& use(const DrawList::Run& run);
    void makeIndices(std::size_t quads);

    Gl _gl;
    bool _isEmbedded;
    bool _isAbandoned = false;
    int _maxTextureSize = 0;
    const std::shared_ptr<GpuTextures> _textures = std::make_shared<GpuTextures>();
    std::shared_ptr<GpuTexture> _whitePixel;
    std::vector<std::unique_ptr<RenderTarget>> _targets;
    std::array<unsigned, 8> _samplers{};
    std::array<Program, 2 * DrawList::maxTextures> _programs; // By number of textures, without and with effects.
    Program _blurProgram;
    unsigned _vertexArray = 0;
    unsigned _vertexBuffer = 0;
    unsigned _indexBuffer = 0;
    std::size_t _indexedQuads = 0;
};

} // namespace stage
