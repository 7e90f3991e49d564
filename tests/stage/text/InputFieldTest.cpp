#include "stage/text/InputField.h"

#include "device/System.h"
#include "device/Window.h"
#include "stage/Display.h"
#include "stage/Quad.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/Keyboard.h"

#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace stage;
using device::Key;

namespace {

struct Clipboard : device::System {
    void copyText(const std::string& newText) override { text = newText; }
    std::string copiedText() const override { return text; }
    std::string text;
};

/// A field of 200 by 18 points at 100, 100. With the small font a letter is about 6 points wide.
struct Desk : Object {
    void onConstruct() override
    {
        display->start();
        field->setX(100);
        field->setY(100);
        display->stage()->addChild(field);
        for (const char* type : {InputField::textChanged, InputField::focusIn, InputField::focusOut,
                 InputField::entered, InputField::softKeyboardActivate, InputField::softKeyboardDeactivate})
            field->listen(type, {this, [this, type] { log += concat({type, " "}); }});
    }
    void type(const std::string& text) { display->window()->typed.send(text); }
    void press(Key key, bool shift = false, bool control = false)
    {
        device::KeyEvent event{.key = key, .shift = shift, .control = control};
        display->window()->key.send(event);
    }
    void pressControl(char character)
    {
        device::KeyEvent event{.character = character, .control = true};
        display->window()->key.send(event);
    }
    /// `x` counts from the field's left side.
    void touch(TouchInput::Kind kind, double x, double y = 110)
    {
        display->stage()->addInput({kind, 0, {100 + x, y}, millis});
        display->stage()->deliverTouches();
        millis += 50;
    }
    void tap(double x, double y = 110)
    {
        touch(TouchInput::Kind::down, x, y);
        touch(TouchInput::Kind::up, x, y);
    }

    Ref<Clipboard> clipboard = make<Clipboard>();
    Ref<Display> display = make<Display>(make<device::TestWindow>(), clipboard);
    Ref<InputField> field = make<InputField>(200, 18, BitmapFont::mini(), TextFormat{.size = 8});
    std::string log;
    double millis = 0;
};

} // namespace

TEST(InputField, takesTheFocusByTouchAndLosesItToATouchElsewhere)
{
    auto desk = make<Desk>();
    desk->type("unheard");
    desk->tap(20);
    EXPECT_TRUE(desk->field->hasFocus());
    desk->type("bud");
    desk->press(Key::enter);
    desk->tap(20, 300);
    desk->type("unheard");
    EXPECT_EQ(desk->log, "focusIn softKeyboardActivate change enter focusOut softKeyboardDeactivate ");
    EXPECT_EQ(desk->field->text(), "bud");
}

TEST(InputField, takesTheFocusWhenItComesToTheStage)
{
    auto desk = make<Desk>();
    desk->field->removeFromParent();
    desk->field->setFocus();
    EXPECT_FALSE(desk->field->hasFocus());
    desk->display->stage()->addChild(desk->field);
    EXPECT_TRUE(desk->field->hasFocus());
    desk->field->removeFromParent();
    desk->display->stage()->announceFrame(0.02);
    EXPECT_FALSE(desk->display->stage()->keyboard()->focus());
}

struct WrittenCase {
    std::string name;
    int maxChars;
    std::string restrict;
    std::string typed;
    std::string text;
};
class WrittenText : public testing::TestWithParam<WrittenCase> {};

TEST_P(WrittenText, holdsOnlyWhatIsAllowed)
{
    auto desk = make<Desk>();
    desk->field->setFocus();
    desk->field->setMaxChars(GetParam().maxChars);
    desk->field->setRestrict(GetParam().restrict);
    desk->type(GetParam().typed);
    EXPECT_EQ(desk->field->text(), GetParam().text);
}

INSTANTIATE_TEST_SUITE_P(Rules, WrittenText,
    testing::Values(WrittenCase{"everything", 0, "", "Bob & Eve*", "Bob & Eve*"},
        WrittenCase{"cutAtTheLimit", 4, "", "Größe", "Größ"}, WrittenCase{"named", 0, "abc ", "a bad cab", "a ba cab"},
        WrittenCase{"excluded", 0, "^*", "a*b^", "ab^"}, WrittenCase{"oneLine", 0, "", "a\nb\tc", "a bc"}),
    [](const auto& test) { return test.param.name; });

TEST(InputField, mayHoldMoreThanThePlayerMayWrite)
{
    auto desk = make<Desk>();
    desk->field->setMaxChars(3);
    desk->field->setText("abcdef");
    desk->field->setFocus();
    desk->type("g");
    EXPECT_EQ(desk->field->text(), "abcdef");
    desk->field->selectRange(1, 6);
    desk->type("ghi");
    EXPECT_EQ(desk->field->text(), "agh");
}

TEST(InputField, knowsTheUsualKeys)
{
    auto desk = make<Desk>();
    desk->field->setText("tall green plant");
    desk->field->setFocus();
    desk->press(Key::left, false, true);
    desk->press(Key::left, true, true);
    desk->pressControl('x');
    EXPECT_EQ(desk->field->text(), "tall plant");
    EXPECT_EQ(desk->clipboard->text, "green ");
    desk->press(Key::home);
    desk->pressControl('v');
    desk->press(Key::end, true);
    desk->press(Key::right);
    desk->press(Key::backspace);
    desk->press(Key::backspace, false, true);
    desk->press(Key::home);
    desk->press(Key::del);
    EXPECT_EQ(desk->field->text(), "reen tall ");
    desk->pressControl('a');
    desk->pressControl('c');
    desk->press(Key::del);
    EXPECT_EQ(desk->field->text(), "");
    EXPECT_EQ(desk->clipboard->text, "reen tall ");
}

TEST(InputField, selectsWithTheFinger)
{
    auto desk = make<Desk>();
    desk->field->setText("tall green plant");
    desk->tap(3);
    EXPECT_EQ(desk->field->selectionEnd(), 0);
    desk->touch(TouchInput::Kind::down, 3);
    desk->touch(TouchInput::Kind::up, 3);
    EXPECT_EQ(desk->field->selectionEnd(), 4) << "a double tap selects a word";
    desk->tap(3);
    EXPECT_EQ(desk->field->selectionEnd(), 16) << "a third one all";

    desk->millis += 1000;
    desk->touch(TouchInput::Kind::down, 3);
    desk->touch(TouchInput::Kind::move, 150);
    EXPECT_EQ(desk->field->selectionBegin(), 0);
    EXPECT_EQ(desk->field->selectionEnd(), 16);
    desk->touch(TouchInput::Kind::up, 150);
}

TEST(InputField, leavesTheSelectionOfAFocusListenerAlone)
{
    auto desk = make<Desk>();
    desk->field->listen(InputField::focusIn, {desk, [&] {
                                                  desk->field->setText("Bob's farm");
                                                  desk->field->selectAll();
                                              }});
    desk->tap(20);
    EXPECT_EQ(desk->field->selectionBegin(), 0);
    EXPECT_EQ(desk->field->selectionEnd(), 10);
}

TEST(InputField, keepsUnfinishedTextOutOfItsOwn)
{
    auto desk = make<Desk>();
    desk->field->setFocus();
    desk->type("a");
    desk->display->window()->composed.send("´");
    desk->press(Key::backspace);
    EXPECT_EQ(desk->field->text(), "a");
    desk->type("é");
    EXPECT_EQ(desk->field->text(), "aé");
}

TEST(InputField, movesUpAndDownInItsColumn)
{
    auto desk = make<Desk>();
    desk->field->setHeight(100);
    desk->field->setText("a long line\nno\na long trail");
    desk->field->setFocus();
    desk->field->selectRange(8, 8);
    desk->press(Key::down);
    EXPECT_EQ(desk->field->selectionEnd(), 14);
    desk->press(Key::down);
    EXPECT_EQ(desk->field->selectionEnd(), 23);
    desk->press(Key::up);
    desk->press(Key::up);
    EXPECT_EQ(desk->field->selectionEnd(), 8);
    desk->press(Key::up);
    EXPECT_EQ(desk->field->selectionEnd(), 0);
}
