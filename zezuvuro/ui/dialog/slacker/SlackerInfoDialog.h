#pragma once

#include "zezuvuro/ui/dialog/ProducerDialog.h"

namespace zezuvuro {

struct WorkerData;

/// Shows what a worker on offer does as a slacker, above all other dialogs.
///
/// Layout "slackerInfoDialog". Further items in "head": "workerSprite", "starContainer", and "contraptionIcon" for the
/// building that they can staff.
class SlackerInfoDialog : public ProducerDialog {
public:
    /// Opens nothing for an unknown id.
    static void open(std::string_view workerId);

private:
    void setup(const Ref<WorkerData>& worker);
};

} // namespace zezuvuro
