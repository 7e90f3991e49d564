#pragma once

#include "zezuvuro/ui/hud/element/TouchBubble.h"

namespace zezuvuro {

class WorkerInfo;
struct WorkerData;

/// The upper half of the workers' cards and of the placement screen: who the worker is, how much they add to their
/// building, and what they make as a slacker.
///
/// Layout "workerProfile". Items: "header" with "headerBar0" to "headerBar4", one for each rarity; "name", "title",
/// "character", "speech" with "content", "starButton" with five "stars", "raritySpeechBubble"; the rows
/// "contraptionIconContainer" and "outputInfo". The speech bubble takes the room of a row that is left out.
class WorkerProfile : public SpriteBase {
public:
    /// The arrow that compares the worker with the weakest one in their building. They must have a building.
    static std::string comparisonIcon(const WorkerInfo& worker);

    void init() override;

    /// `rarityText` is translated already.
    void show(const Ref<WorkerInfo>& worker, const std::string& rarityText);
    /// Only name, figure and saying.
    void showCharacter(const Ref<WorkerData>& worker);
    /// In place of the worker's personality text.
    void say(std::string_view textId);
    /// Counts the slacker's running time down, in place of showing its whole length.
    void showTimeLeft(double seconds);
    void showSlackerReady();

private:
    void showRarity(const std::string& rarityText);
    void showContraption(const WorkerInfo& worker);
    void showOutput();
    void arrangeRows();

    Ref<WorkerData> _workerData;
    TouchBubble _raritySpeechBubble;
};

} // namespace zezuvuro
