#pragma once

#include "zezuvuro/ui/widget/PuppetView.h"

#include <deque>
#include <map>

namespace zezuvuro {

/// One of the 24 pieces that a worker with an avatar map is put together from.
struct AvatarPart {
    std::string_view name;       ///< Also that of its node in the puppet "avatar".
    std::string_view puppetName; ///< Left and right limbs share one.
    Ref<PuppetView> puppet = {}; ///< Null until a figure shows the part.

    /// In the order of an avatar map's frames.
    static std::vector<AvatarPart> getPartList();
    static bool isHeadPart(std::string_view partName);
};

/// Idle puppets of avatar parts, which figures in long lists borrow instead of building their own.
class AvatarPartPool : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<AvatarPartPool> instance() { return Runtime::current().service<AvatarPartPool>(); }

    /// Of each puppet, at most one fewer is kept.
    static constexpr std::size_t MAX_NUMBER_OF_POOLED_PARTS = 20;

    /// Returns an idle puppet, or a new one if there is none.
    Ref<PuppetView> take(std::string_view puppetName);
    /// Disposes the puppet if there is no room for it.
    void offer(std::string_view puppetName, const Ref<PuppetView>& puppet);
    /// Builds every part this many times, before a long list needs them.
    void fill(int times);

protected:
    void onDispose() override;

private:
    std::map<std::string, std::deque<Ref<PuppetView>>, std::less<>> _idle;
};

} // namespace zezuvuro
