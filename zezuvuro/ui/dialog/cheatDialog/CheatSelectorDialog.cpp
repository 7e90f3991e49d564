#include "zezuvuro/ui/dialog/cheatDialog/CheatSelectorDialog.h"

#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/TextButtonBase.h"
#include "corvex/ui/widget/TextInput.h"
#include "stage/text/InputField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void CheatSelectorDialog::open(Request request)
{
    openScreen<CheatSelectorDialog>("cheatSelectorDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [request](CheatSelectorDialog& dialog) { dialog.show(request); });
}

void CheatSelectorDialog::show(Request request)
{
    _request = std::move(request);
    std::ranges::sort(_request.rows, {}, &Row::label);
    onBackKey(method<&CheatSelectorDialog::dismiss>(this));
    requireLayoutItem<TextField>("title")->setTextString(_request.title);
    requireLayoutItem<DisplayObject>("itemAmount")->setVisible(_request.input == Input::amount);
    requireLayoutItem<DisplayObject>("search")->setVisible(_request.input == Input::search);
    requireLayoutItem<TextInput>("search.input")
        ->textInput()
        ->listen(InputField::entered, method<&CheatSelectorDialog::search>(this));

    int number = 0;
    for (const Action& action : _request.actions) {
        const auto button =
            onTap<TextButtonBase>(concat({"action", ++number}), {this, [this, &action] { action.run(*this); }});
        button->setTextString(action.label);
        button->setVisible(true);
    }
    const auto scroller = requireLayoutItem<ScrollingGridContainer>("itemScroller");
    for (const Row& row : _request.rows)
        scroller->addChild(_rowViews.emplace_back(makeRow(row)));
    scroller->invalidate();
    updateCounts();
}

Ref<SpriteBase> CheatSelectorDialog::makeRow(const Row& row)
{
    const auto view = buildLayout<SpriteBase>("cheatSelectorItem");
    if (!row.type.empty())
        view->requireLayoutItem<AwardIcon>("icon")->show(row.type, row.item);
    view->requireLayoutItem<TextField>("label")->setTextString(row.label);
    view->requireLayoutItem<TextField>("subLabel")->setTextString(row.subLabel);

    const auto add = view->requireLayoutItem<ButtonBase>("addButton");
    add->setVisible(_request.onRowTap != nullptr);
    onTap(*add, {this, [this, &row] { _request.onRowTap(*this, row); }});
    const auto toggle = view->requireLayoutItem<ButtonBase>("toggle");
    toggle->setVisible(!_request.onRowTap);
    onTap(*toggle,
        {this, [mark = toggle->requireLayoutItem<DisplayObject>("checkmark")] { mark->setVisible(!mark->visible()); }});
    const auto info = view->requireLayoutItem<ButtonBase>("infoButton");
    info->setVisible(_request.onInfo != nullptr);
    onTap(*info, {this, [this, &row] { _request.onInfo(row); }});
    return view;
}

std::vector<CheatSelectorDialog::Row> CheatSelectorDialog::selectedRows() const
{
    std::vector<Row> selected;
    for (std::size_t i = 0; i < _rowViews.size(); ++i)
        if (_rowViews[i]->requireLayoutItem<DisplayObject>("toggle.checkmark")->visible())
            selected.push_back(_request.rows[i]);
    return selected;
}

int CheatSelectorDialog::amount() const
{
    return toInt32(textToNumber(requireLayoutItem<TextInput>("itemAmount.input")->getText()));
}

void CheatSelectorDialog::updateCounts()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    for (std::size_t i = 0; i < _rowViews.size(); ++i)
        if (const Row& row = _request.rows[i]; _request.input == Input::amount) {
            const int count =
                row.type == "stash" ? player->getNumOfStashItem(row.item) : player->getNumOfStorageItem(row.item);
            _rowViews[i]->requireLayoutItem<TextField>("subLabel")->setTextString(concat({"*", count}));
        }
}

void CheatSelectorDialog::search()
{
    const std::string start = toLowerCase(requireLayoutItem<TextInput>("search.input")->getText());
    for (std::size_t i = 0; i < _rowViews.size(); ++i)
        if (toLowerCase(_request.rows[i].label).starts_with(start))
            return requireLayoutItem<ScrollingGridContainer>("itemScroller")->scrollTo(0, -_rowViews[i]->y(), false);
}

void CheatSelectorDialog::closeLayer()
{
    ScreenManager::instance()->popAllScreens(layerName());
}

} // namespace zezuvuro
