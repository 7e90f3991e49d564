#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"

#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "zezuvuro/ui/action/TutorialHint.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"
#include "zezuvuro/ui/widget/Spotlight.h"

namespace zezuvuro {

ScreenHandle CharacterOverlay::open(Request request)
{
    return openScreen<CharacterOverlay>(request.layout, SCREEN_LAYER_CONFIRMATION,
        [request](CharacterOverlay& overlay) {
            if (!request.puppetFile.empty())
                overlay.setCharacterWithPuppet(request.puppetFile, request.animation);
            overlay.setFontSize(request.fontSize);
            overlay.setDialog(request.dialog);
            if (!request.answer.empty())
                as<TextButtonBase>(overlay._continueButton)->setTextString(request.answer);
            overlay._subject = request.subject;
            overlay._continueCallback = request.onContinue;
        },
        {.onFailed = request.onFailed});
}

void CharacterOverlay::setupFromLayout(const Value& itemDescriptor)
{
    _textPaddingWidth = LayoutUtil::getIntValue(itemDescriptor, "textPaddingHorizontal", 40);
    _textPaddingHeight = LayoutUtil::getIntValue(itemDescriptor, "textPaddingVertical", 50);
    _continueButtonPaddingHeight = LayoutUtil::getIntValue(itemDescriptor, "continueButtonPaddingVertical", 30);
    _raisedBubbleX = LayoutUtil::getIntValue(itemDescriptor, "raisedBubbleX");
    KitScreen::setupFromLayout(itemDescriptor);
}

void CharacterOverlay::init()
{
    KitScreen::init();
    _characterDisplay = requireLayoutItem<SpriteBase>("characterDisplay");
    _speechBubble = requireLayoutItem<SpeechBubble>("speechBubble");
    _dialogLabel = requireLayoutItem<TextField>("speechBubble.content.dialogLabel");
    _continueButton = onTap("speechBubble.content.continueButton", method<&CharacterOverlay::onContinueClicked>(this));
    _speechBubble->listen(TouchEvent::touched, method<&CharacterOverlay::onBubbleTouched>(this));
    _speechBubble->setUsesHandCursor(true);
    fitBubble();
}

void CharacterOverlay::onStartIn(const Ref<Container>& newParent)
{
    KitScreen::onStartIn(newParent);
    keepSubjectInSight();
}

Ref<DisplayObject> CharacterOverlay::generateModal()
{
    const Rectangle area = litArea();
    if (area.isEmpty())
        return KitScreen::generateModal();
    const auto light = buildLayout<Spotlight>("spotlight");
    light->lightUp(area);
    _light = light;
    return light;
}

/// The subject has moved with the map or the room.
void CharacterOverlay::onResize()
{
    KitScreen::onResize();
    keepSubjectInSight();
    if (const Ref<Spotlight> light = _light.lock(); light && !light->isDisposed())
        light->lightUp(litArea());
}

Rectangle CharacterOverlay::litArea() const
{
    const Ref<DisplayObject> subject = _subject.lock();
    return subject && subject->stage() ? shownBounds(subject, CountedParts::touchable) : Rectangle();
}

void CharacterOverlay::onDispose()
{
    _continueCallback = {};
    KitScreen::onDispose();
}

void CharacterOverlay::onBubbleTouched(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*_speechBubble, TouchPhase::ended);
    if (touch && !touch->isCancelled())
        onContinueClicked();
}

// The bubble

void CharacterOverlay::keepSubjectInSight()
{
    constexpr double mostCovered = 0.2;
    constexpr double shareOfSigns = 0.3; // At the top of the subject. They may be covered.
    const Rectangle area = litArea(), covered = _speechBubble->getBounds(stage()).intersection(area);
    if (covered.width * covered.height <= mostCovered * area.width * area.height)
        return;
    _speechBubble->setInvertTail(true);
    const double bottom = globalToLocal({0, area.y + shareOfSigns * area.height}).y;
    _speechBubble->setX(_raisedBubbleX + _speechBubble->pivotX());
    _speechBubble->setY(bottom - _speechBubble->bgHeight() + _speechBubble->pivotY());
}

void CharacterOverlay::setDialog(const std::string& text)
{
    _dialogLabel->setTextString(text);
    fitBubble();
}

void CharacterOverlay::setFontSize(double size)
{
    _dialogLabel->setFontSize(size);
    fitBubble();
}

void CharacterOverlay::fitBubble()
{
    _dialogLabel->setHeight(Corvex::properties().stageHeight());
    const Rectangle text = _dialogLabel->textBounds();
    const double width = std::max(_speechBubble->minWidth(), text.width + 2 * _textPaddingWidth);
    _dialogLabel->setHeight(text.height + 2 * _textPaddingHeight);
    _dialogLabel->setX((width - text.width) / 2 - text.x);

    _continueButton->setX(width / 2);
    _continueButton->setY(_dialogLabel->y() + _dialogLabel->textBounds().bottom() + 2 * _continueButtonPaddingHeight);
    const double height = _continueButton->getBounds(_speechBubble).bottom() + _continueButtonPaddingHeight;
    _speechBubble->setWidth(width);
    _speechBubble->setHeight(height);
}

// The character

void CharacterOverlay::setCharacterWithTexture(const std::string& textureName)
{
    const auto show = [this, textureName] {
        _characterDisplay->setImage(textureName);
        _characterDisplay->setPivotXPercent(0);
        _characterDisplay->setPivotYPercent(1);
    };
    clearCharacter();
    if (AssetManager::instance()->hasTexture(textureName))
        show();
    else
        _textureLoad = own(AssetManager::instance()->load(this, {textureName}, {.onLoaded = {this, show}}));
}

void CharacterOverlay::setCharacterWithPuppet(const std::string& puppetFile, const std::string& animation)
{
    clearCharacter();
    _puppet = make<PuppetView>(puppetFile, animation);
    _characterDisplay->addChild(_puppet);
}

void CharacterOverlay::clearCharacter()
{
    if (const Ref<Object> load = std::exchange(_textureLoad, nullptr))
        load->dispose();
    if (const Ref<SpriteBase> puppet = std::exchange(_puppet, nullptr))
        puppet->removeFromParent(Then::dispose);
    _characterDisplay->clearImage();
    _characterDisplay->setPivotY(0);
}

} // namespace zezuvuro
