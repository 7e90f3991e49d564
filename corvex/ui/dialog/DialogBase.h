#pragma once

#include "corvex/ui/screen/ScreenBase.h"

namespace corvex {

class ButtonBase;
class NineSliceBorder;
class TextField;

/// A modal question with one or two answers. The layout brings the items "title", "content", "border", "btnYes",
/// "btnNo" and "picture", each of which it may leave out.
///
///     screens->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, layouts->createScreen("oneButtonDialog"),
///         {.onAvailable = {this, [this](const auto& screen) {
///             as<DialogBase>(screen)->setup({.titleStringId = "SOLD_OUT", .btnYesStringId = "OKAY"});
///         }}});
///
/// The first tap on a button decides: it calls the answer's callback, and then the dialog leaves.
class DialogBase : public ScreenBase {
public:
    /// Announced on the dialog whenever it has come in and waits for its answer.
    static constexpr const char* entered = "entered";

    /// What to show and what to call. Texts are ids, or finished texts.
    struct Setup {
        std::string titleStringId = {};
        std::string contentStringId = {};
        Value contentData = {}; ///< Inserts for the content.
        /// A button without an id is hidden.
        std::optional<std::string> btnYesStringId = {};
        Callback<> yesCallback = {};
        std::optional<std::string> btnNoStringId = {};
        Callback<> noCallback = {};
        double activationDelay = 0; ///< Seconds after which the buttons fade in. 0 shows them at once.
        std::string picture = {};   ///< A sprite in place of the one that the layout has as "picture".
    };

    /// Shows both buttons. For layouts that bring the ids of their texts as "args".
    explicit DialogBase(const std::string& titleStringId = "", const std::string& contentStringId = "",
        const Value& contentData = {}, const std::string& btnYesStringId = "", const std::string& btnNoStringId = "");

    void init() override;
    /// Replaces everything, also what is left out here.
    virtual void setup(Setup setup);

    void onInComplete() override;

protected:
    void onDispose() override;
    virtual void setDataToDisplay();
    /// The title and the picture.
    void showHeading();
    /// Puts the content into the border.
    virtual void positionContent();
    /// Gives a button its text, if it has one to show, and listens to its taps.
    virtual void setupButton(const Ref<ButtonBase>& button, const std::optional<std::string>& stringId);
    virtual void activateButtons();
    virtual void activateButton(const Ref<ButtonBase>& button);
    virtual void onClick(Event& event);
    // The two ways out.
    virtual void okay();
    virtual void close();

    Ref<TextField> _title;
    Ref<TextField> _content;
    Ref<NineSliceBorder> _border;
    Ref<ButtonBase> _btnYes; ///< If a subclass has set it before init(), that button is kept.
    Ref<ButtonBase> _btnNo;
    Setup _setup;

private:
    void leaveAfter(const Callback<>& callback);
};

} // namespace corvex
