#pragma once

#include "corvex/ui/widget/ButtonBase.h"

namespace zezuvuro {

using namespace corvex;

/// The small panel over the job board or the dispensary that counts the jobs which can be delivered or collected. It
/// glows while one of them waits to be collected.
///
/// Layout "jobCountBadge". Items: the text "jobCount", the panels "panelBg", "panelGlow" and "panelGlowKarma", and
/// behind the last two "glow" and "karmaGlow".
class JobCountBadge : public ButtonBase {
public:
    enum class Waiting { nothing, job, eventJob };
    struct Count {
        int jobs = 0;
        Waiting waiting = Waiting::nothing;
    };
    /// Of the own player's board.
    static Count countJobs();

    void init() override;
    /// Hides itself for a count of 0.
    void show(const Count& count);
    void onUpdateBeforeChildren(double millis) override;

private:
    Ref<DisplayObject> _shownGlow;
    double _glowSeconds = 0;
};

} // namespace zezuvuro
