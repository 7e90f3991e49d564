#pragma once

#include "corvex/core/LayoutManager.h"
#include "corvex/ui/widget/QuadSprite.h"
#include "tests/support/ScreenWorld.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

/// A plain screen over the running game, on which tests put widgets.
class FigureSheet : public ScreenWorld {
public:
    explicit FigureSheet(std::string farm = "") : ScreenWorld(std::move(farm))
    {
        const auto paper = make<QuadSprite>();
        paper->setWidth(800);
        paper->setHeight(1280);
        paper->setColor(0xEBCF97);
        screen->addChild(paper);
        ScreenManager::instance()->pushScreen(ScreenManager::SCREEN_LAYER_DIALOG, screen);
    }

    template <class T> Ref<T> put(const Ref<T>& widget, double x = 100, double y = 300)
    {
        widget->setX(x);
        widget->setY(y);
        screen->addChild(widget);
        return widget;
    }
    template <class T> Ref<T> build(const std::string& layout, double x = 100, double y = 300)
    {
        bool isLoaded = false;
        LayoutManager::instance()->preload({layout}, {.onLoaded = unowned([&] { isLoaded = true; })});
        waitUntil([&] { return isLoaded; });
        return put(as<T>(LayoutManager::instance()->createLayout(layout)), x, y);
    }

    const Ref<ScreenBase> screen = make<ScreenBase>();
};

} // namespace zezuvuro
