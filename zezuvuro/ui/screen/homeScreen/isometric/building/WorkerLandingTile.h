#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

class Countdown;
class JobChainCharacterTile;
class WorkerInfo;

/// The base of the buildings at which a worker turns up from time to time: the bus stop and the sleeping bag. It shows
/// the worker, and on request a bubble with the time until the next one.
///
/// Item: the JobChainCharacterTile "worker". Key "timerBubbleSettings": a bubble record whose text takes {time}.
class WorkerLandingTile : public BuildingTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void refresh(bool needsDataReset) override;

    /// Stays until the next touch.
    virtual void showWorkerUnavailableBubble();

    void onStartMoveMode() override;
    void onStopMoveMode() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    /// `workerUpdateEvent` is the global event that announces that the worker has come or gone.
    explicit WorkerLandingTile(std::string_view workerUpdateEvent) : _workerUpdateEvent(workerUpdateEvent) {}

    /// Who stands here on the own farm; may be null.
    virtual Ref<WorkerInfo> visitor() const = 0;
    /// Until the next worker comes.
    virtual Ref<Countdown> countdown() const = 0;
    virtual void updateWorker(bool needsDataReset);
    bool showsWorker() const;
    void onSpeechBubbleHidden() override { _shownSeconds.reset(); }

    Ref<JobChainCharacterTile> _worker;

private:
    void onWorkerStatusUpdated();
    Value timerInserts();

    std::string_view _workerUpdateEvent;
    Value _timerBubbleSettings;
    std::optional<int> _shownSeconds; // Set while the speech bubble shows the timer.
};

} // namespace zezuvuro
