#pragma once

#include "stage/Geometry.h"

#include <string>
#include <vector>

/// A puppet's file for tests: describe it, and take its bytes.
struct PuppetFile {
    struct Keyframe {
        int frame = 0;
        int layer = 0;
        bool hidden = false;
        stage::Matrix matrix = {};
        stage::Color colorMultiplier = 0xFFFFFFFF;
        stage::Color colorOffset = 0;
        int userData = 0;
    };
    struct Track {
        std::string component;
        std::vector<Keyframe> frames = {{}};
    };
    struct Marker {
        int frame;
        std::string text;
    };
    struct Animation {
        static constexpr int unset = 65535;
        std::string name;
        int frameCount = 10;
        std::vector<Track> tracks = {};
        std::vector<Marker> markers = {};
        int loopStart = unset;
        int loopEnd = unset;
    };
    enum Kind { sprite, slavePuppet, pixel, screenTint, container };
    struct Component {
        std::string key;
        int kind = container;
        std::string name = {}; ///< Of its texture or puppet.
    };

    std::string key;
    std::vector<Animation> animations;
    std::vector<Component> components = {};
    std::vector<std::string> requiredFiles = {};

    std::string animationBytes() const;
    std::string componentBytes() const;
    /// The animations, and then the components.
    std::string bytes() const { return animationBytes() + '\0' + componentBytes(); }
};
