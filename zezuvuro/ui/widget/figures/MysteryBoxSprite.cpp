/*
 * Shows a crate puppet dressed for its pool, with an optional reward inside. The pool and the
 * reward are kept in fields, and dress() applies both to the puppet's parts. Construction, a
 * change of pool and a new reward all go through dress(), which puts itself off until the puppet
 * is loaded.
 */
#include "zezuvuro/ui/widget/figures/MysteryBoxSprite.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/puppeteer/components/SpriteComponent.h"
#include "zezuvuro/data/static/MysteryBoxData.h"

#include <charconv>

namespace zezuvuro {

namespace {

constexpr std::string_view iconParts[] = {"icon_left", "icon_right", "icon_left_mini", "icon_right_mini"};
constexpr std::string_view tintedParts[] = {"crate_front", "crate_interior", "crate_lid_1", "crate_lid_2",
    "crate_lid_3", "crate_lid_4", "crate_lid_5", "crate_mini"};

// Reads bare hexadecimal digits: "ff8000" gives 0xff8000. Text that does not start with a
// hexadecimal digit leaves the colour white. A "0x" prefix is not understood; reading would stop
// after the 0 and give black.
Color colorOf(std::string_view style)
{
    Color color = white;
    std::from_chars(style.data(), style.data() + style.size(), color, 16);
    return color;
}

} // namespace

MysteryBoxSprite::MysteryBoxSprite(std::string_view poolId, std::string_view animation, Puppet::Play way)
    : _pool(MysteryBoxPoolData::getPoolDataById(poolId)), _animation(animation), _way(way)
{
}

Ref<MysteryBoxSprite> MysteryBoxSprite::getIconForMysteryBox(std::string_view poolId)
{
    const auto crate = make<MysteryBoxSprite>(poolId);
    crate->view()->setPaused(true);
    crate->setTouchable(false);
    return crate;
}

void MysteryBoxSprite::onConstruct()
{
    SpriteBase::onConstruct();
    // An invisible square that gives the crate a touch area of constant size, whatever the
    // puppet's animation does.
    const auto touchArea = make<Quad>(SIZE, SIZE);
    touchArea->setAlpha(0);
    addChild(touchArea);
    _view = make<PuppetView>(std::string(PUPPET_FILE), _animation);
    _view->setPosition({SIZE / 2, SIZE / 2});
    addChild(_view);
    if (_way == Puppet::Play::once)
        _view->playOnce(_animation);
    dress();
}

void MysteryBoxSprite::onDispose()
{
    // The field is cleared before the reward is disposed, so it never refers to a disposed object.
    if (_reward) // The puppet has not got it if it never loaded.
        std::exchange(_reward, nullptr)->dispose();
    SpriteBase::onDispose();
}

Rectangle MysteryBoxSprite::getBounds(const Space& space) const
{
    return getTransformationMatrix(space).transform(Rectangle{0, 0, SIZE, SIZE});
}

void MysteryBoxSprite::changePoolId(std::string_view poolId)
{
    _pool = MysteryBoxPoolData::getPoolDataById(poolId);
    if (_way == Puppet::Play::once)
        _view->playOnce(_animation);
    else
        _view->restart(_animation);
    dress();
}

void MysteryBoxSprite::setupReward(const Ref<DisplayObject>& rewardDisplay)
{
    // Setting the same display again must not dispose it, so only a different one is removed.
    if (_reward && _reward != rewardDisplay)
        _reward->removeFromParent(Then::dispose);
    _reward = rewardDisplay;
    dress();
}

void MysteryBoxSprite::dress()
{
    // The callback reads the fields when it runs, so a pool or reward set during loading is the
    // one that appears.
    if (!_view->isReady())
        return _view->whenReady(method<&MysteryBoxSprite::dress>(this));
    showPoolIcon();
    // Parts that the puppet lacks are skipped. Without a pool the parts are set to white, which
    // also removes the tint of an earlier pool.
    for (const std::string_view name : tintedParts)
        if (const auto part = _view->part<SpriteComponent>(name))
            part->setColor(_pool ? colorOf(_pool->style) : white);
    if (const Ref<SpriteBase> holder = _view->part("rewardIcon"); holder && _reward)
        holder->addChild(_reward);
}

void MysteryBoxSprite::showPoolIcon()
{
    const bool hasIcon = _pool && AssetManager::instance()->hasTexture(_pool->icon);
    // An unknown pool, or one whose icon has no texture, gets the plain crate icon on all four
    // parts.
    const Ref<Texture> texture = takeTexture(hasIcon ? _pool->icon : "crate_icon");
    for (const std::string_view name : iconParts)
        if (const auto part = _view->part<SpriteComponent>(name))
            part->setTexture(texture);
}

} // namespace zezuvuro
