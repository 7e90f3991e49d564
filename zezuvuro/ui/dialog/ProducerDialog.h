#pragma once

#include "zezuvuro/data/static/InputResourceData.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/DialogRows.h"

namespace zezuvuro {

struct AwardData;

/// The base of the dialogs about what a gizmo or a slacker makes. They are filled once, and do not follow changes.
///
/// Layouts start from "producerDialog". Items: "title" on one of the ribbons "0" to "4" in "ribbon.rarity";
/// "head" with "name", "description" and "supplyMeter"; "output" with "typeIcon", "awardDisplay" and "timeText";
/// "inputsLabel", "materialGrid" and "currencyGrid". Keys "materialCell" and "currencyCell": the layouts of the inputs.
class ProducerDialog : public Dialog {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    struct Description {
        std::string title;
        int rarity = 0;
        std::string nameId;
        std::string descriptionId;
        int useCount = 0;
        int useLimit = 0; ///< 0 hides the supply meter.
        std::string typeIcon;
        Ref<AwardData> output; ///< Null for one that makes nothing.
        int seconds = 0;
        std::vector<InputResourceData> inputs;
    };
    void describe(const Description& description);

private:
    std::string _materialCell;
    std::string _currencyCell;
    DialogRows _rows;
};

} // namespace zezuvuro
