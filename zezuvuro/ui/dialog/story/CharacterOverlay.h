#pragma once

#include "zezuvuro/ui/flow/KitScreen.h"

namespace corvex {
class TextField;
}

namespace zezuvuro {

class SpeechBubble;
class Spotlight;

/// A character who says something in a tutorial. A tap on the button or anywhere on the bubble continues; the back key
/// does not. Layout "characterOverlay".
///
/// Items: "characterDisplay", and the SpeechBubble "speechBubble", whose "content" holds "dialogLabel" and
/// "continueButton". The bubble grows upwards with its text. If it would cover what the text is about, it goes above
/// that, with its inverted tail. Layout keys: "textPaddingHorizontal" (40), "textPaddingVertical" (50),
/// "continueButtonPaddingVertical" (30), and "raisedBubbleX", the left edge of a bubble that had to go up.
class CharacterOverlay : public KitScreen<ScreenBase> {
public:
    struct Request {
        std::string dialog = {};     ///< A finished text, not a text id.
        std::string puppetFile = {}; ///< If empty, the layout's portrait stays.
        std::string animation = {};
        double fontSize = 35;
        std::string answer = {};              ///< What the button says. If empty, the layout's text stays.
        Ref<DisplayObject> subject = nullptr; ///< Stays lit. If null, all behind the overlay is dark.
        Callback<> onContinue = {};
        Callback<> onFailed = {}; ///< Called instead if the overlay does not open.
        std::string layout = "characterOverlay";
    };
    static ScreenHandle open(Request request);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onStartIn(const Ref<Container>& newParent) override;
    void onResize() override;
    Ref<DisplayObject> generateModal() override;

    void setDialog(const std::string& text);
    void setFontSize(double size);
    /// The picture's lower left corner stands at the display's place. It is loaded first if need be.
    void setCharacterWithTexture(const std::string& textureName);
    /// The puppet's origin stands at the display's place.
    void setCharacterWithPuppet(const std::string& puppetFile, const std::string& animation);

private:
    void onDispose() override;
    void clearCharacter();
    void fitBubble();
    Rectangle litArea() const;
    void keepSubjectInSight();
    void onBubbleTouched(Event& event);
    void onContinueClicked() { answer(_continueCallback); }

    Ref<SpriteBase> _characterDisplay;
    Ref<SpeechBubble> _speechBubble;
    Ref<TextField> _dialogLabel;
    Ref<ButtonBase> _continueButton;
    Ref<Object> _textureLoad;
    Ref<SpriteBase> _puppet;
    Callback<> _continueCallback;
    WeakRef<DisplayObject> _subject;
    WeakRef<Spotlight> _light;
    double _textPaddingWidth = 0;
    double _textPaddingHeight = 0;
    double _continueButtonPaddingHeight = 0;
    double _raisedBubbleX = 0;
};

} // namespace zezuvuro
