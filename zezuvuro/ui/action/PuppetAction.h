#pragma once

#include "corvex/ui/puppeteer/Puppet.h"
#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

/// Shows a puppet and starts an animation, without waiting for its end. With `puppetKey` it creates the puppet, after
/// loading `puppetFile` if there is one, and stores it in the scope as `name`. Otherwise it uses the puppet that the
/// scope has under that name.
///
/// With `cleanupPuppet` the puppet is disposed when the animation has ended.
class PuppetAction : public ScriptAction {
public:
    explicit PuppetAction(std::string puppetFile = "", std::string puppetKey = "", std::string name = "",
        ScreenPosition position = {}, std::string animation = "", std::string layerName = "",
        bool forceComplete = false, bool cleanupPuppet = false);

    /// For sequences made in code, whose puppet is in the scope.
    static Ref<PuppetAction> play(std::string name, std::string animation);

protected:
    virtual void showPuppet(const Ref<Puppet>& puppet);

private:
    void begin() override;
    void end() override;
    void onPuppetDataLoaded();
    void onPuppetReady();
    void removeAfterAnimation(const Ref<Puppet>& puppet);

    std::string _puppetFile;
    std::string _puppetKey;
    std::string _name;
    ScreenPosition _position;
    std::string _animation;
    std::string _layerName;
    bool _forceComplete;
    bool _cleanupPuppet;
    Ref<Puppet> _loadingPuppet;
};

/// A bobbing arrow with its tip at a fixed point. `rotation` is in degrees: 0 points down, 90 left. To point at an
/// object, see HintAction.
class FloatingArrowAction : public PuppetAction {
public:
    explicit FloatingArrowAction(ScreenPosition point = {}, double rotation = 0, std::string name = "",
        std::string screenLayer = "SCREEN_LAYER_GAME");

private:
    void showPuppet(const Ref<Puppet>& puppet) override;

    double _radians; // What the animation's own direction leaves over.
};

} // namespace zezuvuro
