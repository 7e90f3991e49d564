#include "stage/text/InputField.h"

#include "device/Window.h"
#include "stage/Painter.h"
#include "stage/Quad.h"
#include "stage/Stage.h"
#include "stage/text/Keyboard.h"

#include <array>
#include <cmath>

namespace stage {

using Selecting = TextEdit::Selecting;

namespace {

constexpr double caretRoom = 2; // Between the box and its text, room for the caret.
constexpr double blinkSeconds = 0.53;
constexpr Tint selectionTint{0x4A9BE0, 0.4};

void drawBox(Painter& painter, Rectangle box, Tint tint)
{
    auto left = static_cast<float>(box.x), top = static_cast<float>(box.y);
    auto right = static_cast<float>(box.right()), bottom = static_cast<float>(box.bottom());
    painter.drawQuads(
        nullptr, std::array<Corner, 4>{{{left, top}, {right, top}, {left, bottom}, {right, bottom}}}, tint);
}

} // namespace

InputField::InputField(double width, double height, Ref<Font> font, const TextFormat& format)
    : _width(width), _height(height), _font(std::move(font)), _format(format)
{
}

TextFormat InputField::defaultFormat()
{
    TextFormat format;
    format.verticalAlign = VerticalAlign::center;
    return format;
}

void InputField::onConstruct()
{
    DisplayObject::onConstruct();
    setMask(make<Quad>(_width, _height));
    listen(TouchEvent::touched, method<&InputField::onTouch>(this));
    listen(addedToStage, method<&InputField::onAddedToStage>(this));
}

void InputField::onDispose()
{
    clearFocus();
    DisplayObject::onDispose();
}

std::string InputField::text() const
{
    return fromUtf32(_edit.text());
}

void InputField::setText(std::string_view text)
{
    std::u32string before = _edit.text();
    std::u32string after = toUtf32(text);
    if (before == after)
        return;
    _composition.clear();
    _edit.setText(std::move(after));
    edited(before);
}

void InputField::setFont(Ref<Font> font)
{
    _font = std::move(font);
    refresh();
}

void InputField::setFormat(const TextFormat& format)
{
    _format = format;
    refresh();
}

void InputField::setWidth(double width)
{
    _width = width;
    setMask(make<Quad>(_width, _height));
    refresh();
}

void InputField::setHeight(double height)
{
    _height = height;
    setMask(make<Quad>(_width, _height));
    refresh();
}

Rectangle InputField::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, _width, _height});
}

Ref<Keyboard> InputField::keyboard() const
{
    Ref<Stage> top = stage();
    return top ? top->keyboard() : nullptr;
}

bool InputField::hasFocus() const
{
    Ref<Keyboard> ours = keyboard();
    return ours && ours->focus() == this;
}

void InputField::setFocus()
{
    _wantsFocus = !keyboard();
    if (Ref<Keyboard> ours = keyboard())
        ours->setFocus(this);
}

void InputField::clearFocus()
{
    _wantsFocus = false;
    if (hasFocus())
        keyboard()->setFocus(nullptr);
}

void InputField::onAddedToStage()
{
    if (_wantsFocus)
        setFocus();
}

void InputField::onFocusGained()
{
    refresh();
    dispatch(focusIn);
}

void InputField::onFocusLost()
{
    _composition.clear();
    _isSelecting = false;
    refresh();
    dispatch(focusOut);
}

void InputField::selectRange(int begin, int end)
{
    auto place = [](int at) { return static_cast<std::size_t>(std::max(at, 0)); };
    _edit.select(place(begin), place(end));
    refresh();
}

void InputField::selectAll()
{
    _edit.select(0, _edit.text().size());
    refresh();
}

void InputField::type(std::string_view text)
{
    _composition.clear();
    write(toUtf32(text));
}

void InputField::compose(std::string_view text)
{
    _composition = toUtf32(text);
    if (!_composition.empty() && _edit.hasSelection()) {
        std::u32string before = _edit.text();
        _edit.insert({});
        edited(before);
    }
    refresh();
}

/// Inserts those characters of the text that are allowed and still have room.
void InputField::write(std::u32string_view text)
{
    std::size_t room = std::u32string::npos;
    if (_maxChars > 0) {
        std::size_t kept = _edit.text().size() - _edit.selectedText().size();
        room = static_cast<std::size_t>(_maxChars) > kept ? static_cast<std::size_t>(_maxChars) - kept : 0;
    }
    bool excludes = _restrict.starts_with(U'^');
    std::u32string allowed;
    for (char32_t character : text) {
        if (character == '\n' && !isMultiline())
            character = ' ';
        if (character < ' ' && character != '\n')
            continue;
        bool isNamed = _restrict.find(character, excludes ? 1 : 0) != _restrict.npos;
        if (allowed.size() < room && (_restrict.empty() || isNamed != excludes))
            allowed += character;
    }
    if (allowed.empty() && !text.empty()) { // Refused: what is selected stays.
        refresh();
        return;
    }
    std::u32string before = _edit.text();
    _edit.insert(allowed);
    edited(before);
}

void InputField::edited(const std::u32string& before)
{
    _columnX = -1;
    refresh();
    if (_edit.text() != before)
        dispatch(textChanged);
}

void InputField::press(device::KeyEvent& key, Keyboard& keyboard)
{
    using device::Key;
    Selecting selecting = key.shift ? Selecting::yes : Selecting::no;
    std::u32string before = _edit.text();
    std::size_t caret = _edit.caret();
    auto moveTo = [&](std::size_t place) {
        _edit.moveTo(place, selecting);
        _columnX = -1;
    };
    auto lineEnd = [&] {
        update();
        return _shown.layout().caretAt(unbounded, _shown.layout().lineOf(caret));
    };
    auto lineBegin = [&] {
        update();
        return _shown.layout().lines[_shown.layout().lineOf(caret)].begin;
    };
    bool closesSelection = _edit.hasSelection() && !key.shift && !key.control;

    if (!_composition.empty()) // The input method uses the keys itself.
        return;
    key.isHandled = true;
    switch (key.key) {
    case Key::left:
        moveTo(closesSelection ? _edit.selectionBegin() : key.control ? _edit.wordBefore(caret) : _edit.before(caret));
        break;
    case Key::right:
        moveTo(closesSelection ? _edit.selectionEnd() : key.control ? _edit.wordAfter(caret) : _edit.after(caret));
        break;
    case Key::up: moveByLine(-1, selecting); break;
    case Key::down: moveByLine(1, selecting); break;
    case Key::home: moveTo(key.control ? 0 : lineBegin()); break;
    case Key::end: moveTo(key.control ? before.size() : lineEnd()); break;
    case Key::backspace: _edit.eraseTo(key.control ? _edit.wordBefore(caret) : _edit.before(caret)); break;
    case Key::del: _edit.eraseTo(key.control ? _edit.wordAfter(caret) : _edit.after(caret)); break;
    case Key::enter: dispatch(entered); return;
    default: key.isHandled = key.control && pressControl(key.character, keyboard); return;
    }
    if (_edit.text() != before)
        edited(before);
    else
        refresh();
}

bool InputField::pressControl(char letter, Keyboard& keyboard)
{
    switch (letter) {
    case 'a': selectAll(); return true;
    case 'c':
    case 'x':
        if (!_edit.hasSelection())
            return true;
        keyboard.copyText(fromUtf32(_edit.selectedText()));
        if (letter == 'x')
            write({});
        return true;
    case 'v': write(toUtf32(keyboard.copiedText())); return true;
    default: return false;
    }
}

void InputField::moveByLine(int lines, Selecting selecting)
{
    update();
    const TextLayout& layout = _shown.layout();
    std::size_t line = layout.lineOf(_edit.caret());
    if (_columnX < 0)
        _columnX = layout.caretX(_edit.caret(), line);
    if (lines < 0 && line == 0)
        _edit.moveTo(0, selecting);
    else if (lines > 0 && line + 1 == layout.lines.size())
        _edit.moveTo(_edit.text().size(), selecting);
    else
        _edit.moveTo(layout.caretAt(_columnX, lines < 0 ? line - 1 : line + 1), selecting);
}

void InputField::onTouch(Event& event)
{
    Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch)
        return;
    Point place = touch->position(this);
    switch (touch->phase()) {
    case TouchPhase::began: {
        bool hadFocus = hasFocus();
        TextEdit before = _edit;
        setFocus();
        // A focus listener may have set another text or selected it all: that stays.
        if (!hadFocus && !(before == _edit))
            return;
        _isSelecting = true;
        placeCaret(place, Selecting::no);
        _touchedWord = {_edit.caret(), _edit.caret()};
        if (touch->tapCount() > 2) {
            selectAll();
            _isSelecting = false;
        } else if (touch->tapCount() == 2) {
            update();
            std::size_t caret = _edit.caret();
            bool isLeftOfCaret = caret > 0 && place.x - _origin.x < _shown.layout().caretX(caret);
            _touchedWord = _edit.wordAround(isLeftOfCaret ? caret - 1 : caret);
            _edit.select(_touchedWord.begin, _touchedWord.end);
            refresh();
        }
        break;
    }
    case TouchPhase::moved:
        if (_isSelecting)
            placeCaret(place, Selecting::yes);
        break;
    case TouchPhase::ended: _isSelecting = false; break;
    default: break;
    }
}

void InputField::placeCaret(Point local, Selecting selecting)
{
    update();
    std::size_t caret = _shown.layout().caretAt(local - _origin);
    if (selecting == Selecting::no) {
        _edit.moveTo(caret);
    } else if (_touchedWord.begin == _touchedWord.end) {
        _edit.select(_touchedWord.begin, caret);
    } else if (caret < _touchedWord.begin) {
        _edit.select(_touchedWord.end, _edit.wordAround(caret).begin);
    } else {
        std::size_t end = caret > _touchedWord.end ? _edit.wordAround(caret - 1).end : _touchedWord.end;
        _edit.select(_touchedWord.begin, end);
    }
    _columnX = -1;
    refresh();
}

bool InputField::isMultiline() const
{
    return _format.wrapsWords && _height >= 2 * _font->lineHeight() * _format.size / _font->size();
}

void InputField::refresh()
{
    _isStale = true;
    _secondsSinceMove = 0;
    setRequiresRedraw();
}

void InputField::update()
{
    if (!_isStale)
        return;
    _isStale = false;
    std::u32string text = _edit.text();
    text.insert(_edit.caret(), _composition);
    TextFormat format = _format;
    format.wrapsWords = isMultiline();
    format.autoScale = false;
    double room = _width - 2 * caretRoom;
    TextLayout layout = layOutText(*_font, text, format, format.wrapsWords ? room : unbounded);

    // Where the text fits it stands as the format says, else it is pushed until the caret can be seen.
    std::size_t caret = _edit.caret() + _composition.size();
    std::size_t line = layout.lineOf(caret);
    auto scroll = [this](double origin, double space, double length, double align, double caretBegin, double caretEnd) {
        if (length <= space)
            return std::round((space - length) * align);
        if (!hasFocus())
            return 0.0;
        origin = std::min(std::max(origin, -caretBegin), 0.0);
        return std::max(std::min(origin, space - caretEnd), space - length);
    };
    double caretX = layout.caretX(caret, line);
    if (format.wrapsWords)
        _origin.x = caretRoom;
    else
        _origin.x = caretRoom
            + scroll(_origin.x - caretRoom, room, std::max(layout.bounds.width, caretX),
                static_cast<int>(format.horizontalAlign) / 2.0, caretX, caretX);
    double lineY = layout.lines[line].y;
    _origin.y = scroll(_origin.y, _height, layout.bounds.height, static_cast<int>(format.verticalAlign) / 2.0, lineY,
        lineY + layout.lineHeight);
    _shown.set(_font, std::move(layout), format, {-_origin.x, -_origin.y, _width, _height});
}

void InputField::blink(double seconds)
{
    _secondsSinceMove += seconds;
}

void InputField::render(Painter& painter)
{
    update();
    const TextLayout& layout = _shown.layout();
    auto drawRange = [&](std::size_t begin, std::size_t end, double top, double height, Tint tint) {
        for (std::size_t i = layout.lineOf(begin); begin < end && i < layout.lines.size(); ++i) {
            const TextLayout::Line& line = layout.lines[i];
            if (line.begin >= end)
                break;
            double left = layout.caretX(std::max(begin, line.begin), i);
            double right = layout.caretX(std::min(end, line.end), i);
            drawBox(painter, {_origin.x + left, _origin.y + line.y + top, right - left, height}, tint);
        }
    };

    bool isWriting = hasFocus();
    if (isWriting && _composition.empty())
        drawRange(_edit.selectionBegin(), _edit.selectionEnd(), 0, layout.lineHeight, selectionTint);
    _shown.render(painter, _origin);
    if (!isWriting)
        return;
    std::size_t caret = _edit.caret() + _composition.size();
    drawRange(_edit.caret(), caret, layout.baseline + 2, 1, {_format.color});
    if (std::fmod(_secondsSinceMove, 2 * blinkSeconds) < blinkSeconds) {
        std::size_t line = layout.lineOf(caret);
        double width = std::max(1.0, std::round(_format.size / 16));
        double x = std::min(_origin.x + layout.caretX(caret, line), _width - width);
        drawBox(painter, {x, _origin.y + layout.lines[line].y, width, layout.lineHeight}, {_format.color});
    }
}

} // namespace stage
