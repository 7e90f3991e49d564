#pragma once

#include "stage/Geometry.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace stage {

/// One corner of a quad as the GPU gets it. All that differs between sprites is in here, so that they can share a
/// draw.
struct Vertex {
    /// What the corners of a quad have in common, as a rule. Whole numbers, so that it is copied in one go; each byte
    /// (and each of the four parts of `texels`) is a value from 0 to 1, the lowest one first.
    struct Look {
        std::uint32_t color = 0; ///< Red, green, blue, already multiplied by alpha; alpha.
        std::uint32_t effects =
            0; ///< Additive red, green, blue; which of the run's textures, and 8 times the saturation.
        std::uint64_t texels = 0; ///< The texture is read between these two points: no neighbour shines in.
    };
    static constexpr int fullSaturation = 31;
    static constexpr std::uint64_t anyTexels = 0xFFFF; ///< The wrong way round: no limits.

    float x, y;
    float u, v;
    Look look;
};

/// What a frame consists of: passes, each into one picture, of runs, each one draw on the GPU.
struct DrawList {
    static constexpr std::size_t maxTextures = 8;

    struct TextureUse {
        unsigned texture = 0;
        unsigned sampler = 0;
        bool operator==(const TextureUse&) const = default;
    };
    struct Run {
        std::size_t firstQuad = 0;
        std::size_t quads = 0;
        std::size_t textureCount = 0;
        std::array<TextureUse, maxTextures> textures{};
        bool hasEffects = false; ///< Some quad has additive colour or less than full saturation.
        /// Where it is not 0, 0, the quads show their texture blurred in that direction, as light of their colour.
        Point blurStep{};
        double strength = 1;
    };
    struct Pass {
        unsigned framebuffer = 0;
        int x = 0, y = 0, width = 0, height = 0; ///< The part of the picture that is drawn on, in pixels.
        Rectangle area{};                        ///< What is shown there, in the coordinates of the vertices.
        bool isClearing = false;
        Color clearColor = 0; ///< With alpha.
        std::size_t firstRun = 0;
    };

    std::vector<Vertex> vertices; // Those of the quads so far, and room for more.
    std::size_t quads = 0;
    std::vector<Run> runs;
    std::vector<Pass> passes;

    void clear()
    {
        quads = 0;
        runs.clear();
        passes.clear();
    }
    /// Room for the four corners of one more quad.
    Vertex* addQuad()
    {
        if (vertices.size() < (quads + 1) * 4)
            vertices.resize(std::max<std::size_t>(4096, vertices.size() * 2));
        return &vertices[quads++ * 4];
    }
};

} // namespace stage
