#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

class TransitionBase;

/// The base of every screen, dialog and overlay on the layers of the ScreenManager.
///
/// It enters (onStartIn, its transition, onInComplete), may be covered and come back, and leaves (onStartOut, its
/// transition, onOutComplete). Subclasses start their work in onInComplete(), when they are fully there. A
/// screen that is disposed while on its layer is popped at once, without a transition.
class ScreenBase : public SpriteBase {
public:
    // Announced on the screen when it comes to the top of everything, and when it is not there any more.
    static constexpr std::string_view EVENT_OBSCURED = "EVENT_OBSCURED";
    static constexpr std::string_view EVENT_REVEALED = "EVENT_REVEALED";

    using SpriteBase::SpriteBase;

    /// The layer that it was put on last.
    const std::string& layerName() const { return _layerName; }
    void setLayerName(const std::string& name) { _layerName = name; }
    /// Asks for a backdrop that takes the touches meant for what lies below. The screen at the bottom of a layer
    /// decides.
    bool isModal() const { return _isModal; }
    void setIsModal(bool isModal) { _isModal = isModal; }
    virtual Ref<DisplayObject> generateModal();
    /// Of dialogs on different layers only the topmost one is seen. The others fade out until it leaves.
    bool isDialog() const { return _isDialog; }
    bool revealed() const { return _revealed; }

    const Ref<TransitionBase>& inTransition() const { return _inTransition; }
    const Ref<TransitionBase>& outTransition() const { return _outTransition; }

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    // Called by the layer and its transitions. An override calls the base's.

    virtual void onStartIn(const Ref<Container>& newParent);
    virtual void onStartOut();
    virtual void onInComplete();
    virtual void onOutComplete(Then then);
    /// It belongs to a layer, though it may have to wait before it is seen.
    virtual void onPushed() {}
    /// It belongs to the layer no more: it leaves now, or goes without being seen again.
    virtual void onPopped() {}
    virtual void onRevealed();
    virtual void onObscured();

    /// Taps the button with this layout id, for scripts. Screens with buttons override it.
    virtual void simulateTap(std::string_view /*targetId*/) {}

    /// While it leaves, it takes touches but nothing in it does. For TransitionHandler.
    void setLeaving(bool isLeaving) { _isLeaving = isLeaving; }
    /// Whether its disposal has begun.
    bool isEnding() const { return _isEnding; }
    Ref<DisplayObject> hitTest(Point local) override;

protected:
    void onDispose() override;
    virtual void onResize();

    bool _isModal = false;
    bool _playTransitionSoundOnce = true; ///< Each of the two.
    std::string _inSoundFile;
    std::string _outSoundFile;
    Ref<TransitionBase> _inTransition;
    Ref<TransitionBase> _outTransition;
    std::vector<std::string> _occludedLayers; ///< Hidden while the screen is fully there.

private:
    Ref<TransitionBase> readTransition(const Value& itemDescriptor, std::string_view key);
    void playSound(const std::string& sound, bool& wasPlayed);
    void leaveLayer();
    void showOccludedLayers();
    void setOccludedLayersVisible(bool areVisible);

    std::string _layerName;
    bool _inSoundPlayed = false;
    bool _outSoundPlayed = false;
    bool _hidesLayers = false;
    bool _revealed = false;
    bool _isDialog = false;
    bool _isLeaving = false;
    bool _isEnding = false;
};

} // namespace corvex
