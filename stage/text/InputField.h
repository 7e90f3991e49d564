#pragma once

#include "base/Text.h"
#include "stage/DisplayObject.h"
#include "stage/text/ShownText.h"
#include "stage/text/TextEdit.h"

namespace device {
struct KeyEvent;
}

namespace stage {

class Keyboard;

/// A box that the player writes in. If it is high enough for two lines, long lines break; otherwise the text
/// scrolls sideways.
class InputField : public DisplayObject {
public:
    // Announced on the field, none of them with data. They do not bubble.
    static constexpr const char* textChanged = "change"; ///< After every change, by the player or by code.
    static constexpr const char* focusIn = "focusIn";
    static constexpr const char* focusOut = "focusOut";
    static constexpr const char* entered = "enter";                             ///< The enter key. It writes nothing.
    static constexpr const char* softKeyboardActivate = "softKeyboardActivate"; ///< After "focusIn".
    static constexpr const char* softKeyboardDeactivate = "softKeyboardDeactivate"; ///< After "focusOut".

    InputField(double width, double height, Ref<Font> font, const TextFormat& format = defaultFormat());

    std::string text() const;
    void setText(std::string_view text);
    /// How many characters the player may write; 0 for any number. Code may set longer texts.
    int maxChars() const { return _maxChars; }
    void setMaxChars(int count) { _maxChars = count; }
    /// The characters that the player may write, or, after a "^", those that he may not. Empty for all.
    std::string restrict() const { return fromUtf32(_restrict); }
    void setRestrict(std::string_view characters) { _restrict = toUtf32(characters); }

    const Ref<Font>& font() const { return _font; }
    void setFont(Ref<Font> font);
    /// Size, colour, alignment and the like. Texts stand at the left and in the middle of the height at first.
    const TextFormat& format() const { return _format; }
    void setFormat(const TextFormat& format);
    static TextFormat defaultFormat();

    bool hasFocus() const;
    /// Takes the focus, or will take it as soon as the field comes to the stage.
    void setFocus();
    void clearFocus();
    /// In characters. The caret comes to stand at `end`.
    void selectRange(int begin, int end);
    void selectAll();
    int selectionBegin() const { return static_cast<int>(_edit.selectionBegin()); }
    int selectionEnd() const { return static_cast<int>(_edit.selectionEnd()); }

    /// The size of the box, not the scale.
    void setWidth(double width) override;
    void setHeight(double height) override;
    Rectangle getBounds(const Space& space) const override;
    void render(Painter& painter) override;

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    friend class Keyboard;

    void onFocusGained();
    void onFocusLost();
    void type(std::string_view text);
    void compose(std::string_view text);
    void press(device::KeyEvent& key, Keyboard& keyboard);
    bool pressControl(char letter, Keyboard& keyboard);
    void blink(double seconds);
    void onTouch(Event& event);
    void onAddedToStage();

    Ref<Keyboard> keyboard() const;
    void write(std::u32string_view text);
    void edited(const std::u32string& before);
    void moveByLine(int lines, TextEdit::Selecting selecting);
    void placeCaret(Point local, TextEdit::Selecting selecting);

    bool isMultiline() const;
    void refresh(); ///< To be laid out and drawn anew.
    void update();

    double _width;
    double _height;
    Ref<Font> _font;
    TextFormat _format;
    int _maxChars = 0;
    std::u32string _restrict;
    TextEdit _edit;
    std::u32string _composition; ///< What the system's input method has not finished yet.

    ShownText _shown;
    Point _origin; ///< Of the layout in the box.
    bool _isStale = true;
    bool _wantsFocus = false;
    bool _isSelecting = false;      ///< By a finger that is down.
    TextEdit::Range _touchedWord{}; ///< After a double tap whole words are selected.
    double _secondsSinceMove = 0;   ///< The caret blinks, but not while it moves.
    double _columnX = -1;           ///< Where the caret wants to stand while it moves up and down.
};

} // namespace stage
