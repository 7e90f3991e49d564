#pragma once

#include "zezuvuro/data/rewards/RewardType.h"
#include "zezuvuro/ui/dialog/Dialog.h"

namespace zezuvuro {

/// A list from which a developer picks things; cheatSelectors.h has the lists. Layouts "cheatSelectorDialog" and
/// "cheatSelectorItem".
class CheatSelectorDialog : public Dialog {
public:
    struct Row {
        RewardType type = {}; ///< A row without one has no icon.
        std::string item = {};
        std::string label = {};
        std::string subLabel = {};
    };
    struct Action {
        std::string label;
        std::function<void(CheatSelectorDialog&)> run;
    };
    enum class Input { none, amount, search };
    struct Request {
        std::string title;
        std::vector<Row> rows; ///< Shown in the order of their labels.
        Input input = Input::none;
        /// Without it, a tap selects the row for the actions.
        std::function<void(CheatSelectorDialog&, const Row&)> onRowTap = {};
        std::function<void(const Row&)> onInfo = {};
        std::vector<Action> actions = {}; ///< Two at most.
    };
    static void open(Request request);

    const std::vector<Row>& rows() const { return _request.rows; }
    std::vector<Row> selectedRows() const;
    /// What is typed as the amount; 0 if that is no number.
    int amount() const;
    /// Rows of goods show how many the player has.
    void updateCounts();
    /// Closes this dialog together with the cheat dialog.
    void closeLayer();

private:
    void show(Request request);
    Ref<SpriteBase> makeRow(const Row& row);
    void search();

    Request _request;
    std::vector<Ref<SpriteBase>> _rowViews;
};

} // namespace zezuvuro
