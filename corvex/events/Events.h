#pragma once

#include <string_view>

namespace corvex {

/// The framework's event types. Data names them too, so each is spelled like its constant. The game's own Events
/// derive from these. "For all" means: dispatched on globalEvents().
struct Events {
    // Actions and their queues, on themselves.
    static constexpr std::string_view ACTION_QUEUE_ENQUEUED_ACTION = "ACTION_QUEUE_ENQUEUED_ACTION";
    static constexpr std::string_view ACTION_QUEUE_YIELDED = "ACTION_QUEUE_YIELDED";
    static constexpr std::string_view ACTION_QUEUE_COMPLETE = "ACTION_QUEUE_COMPLETE";
    static constexpr std::string_view ACTION_COMPLETE = "ACTION_COMPLETE";
    static constexpr std::string_view ACTION_YIELDED = "ACTION_YIELDED";

    // A proxy screen, on itself, with the real screen.
    static constexpr std::string_view PROXY_SCREEN_LOADED = "PROXY_SCREEN_LOADED";

    // Videos, on themselves; the last one is a CuePointEvent.
    static constexpr std::string_view VIDEO_STARTED = "VIDEO_STARTED";
    static constexpr std::string_view VIDEO_ERROR = "VIDEO_ERROR";
    static constexpr std::string_view CUE_POINT_EVENT = "CUE_POINT_EVENT";

    // Puppets, on themselves: {animationName}, a marker {name}.
    static constexpr std::string_view PUPPET_STARTED_ANIMATION = "PUPPET_STARTED_ANIMATION";
    static constexpr std::string_view PUPPET_COMPLETED_ANIMATION_LOOP = "PUPPET_COMPLETED_ANIMATION_LOOP";
    static constexpr std::string_view PUPPET_COMPLETED_ANIMATION = "PUPPET_COMPLETED_ANIMATION";
    static constexpr std::string_view PUPPET_MARKER = "PUPPET_MARKER";
    // The files of a puppet cannot be loaded: {error}.
    static constexpr std::string_view PUPPET_LOAD_FAILED = "PUPPET_LOAD_FAILED";

    // The screen manager, for all: {layerName, screen} or {screen}.
    static constexpr std::string_view SCREEN_LAYER_REVEALED = "SCREEN_LAYER_REVEALED";
    static constexpr std::string_view SCREEN_LAYER_OBSCURED = "SCREEN_LAYER_OBSCURED";
    static constexpr std::string_view SCREEN_ADDED = "SCREEN_ADDED";
    static constexpr std::string_view SCREEN_REMOVED = "SCREEN_REMOVED";

    // The game loop, for all and at most once: {framerate}.
    static constexpr std::string_view BAD_FRAMERATE = "BAD_FRAMERATE";

    // The asset manager, for all.
    static constexpr std::string_view CONTEXT_RELOADING_STARTED = "CONTEXT_RELOADING_STARTED";
    static constexpr std::string_view CONTEXT_RELOADING_FINISHED = "CONTEXT_RELOADING_FINISHED";
    static constexpr std::string_view ALL_ASSETS_LOADED = "ALL_ASSETS_LOADED";

    // A sound group, for all: {sound}.
    static constexpr std::string_view SOUND_COMPLETE = "SOUND_COMPLETE";
};

} // namespace corvex
