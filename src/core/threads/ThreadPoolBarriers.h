#pragma once
#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "core/threads/WorkItem.h"
#include "core/time/DateTime.h"
#include "core/time/DeadlineTimer.h"

namespace Velkor::ThreadPool {

class Schedulable;

/// A condition that a work waits for.
class Barrier {
public:
    virtual ~Barrier() = default;
    /// Called when the work is submitted. Returns false to refuse it.
    virtual bool Setup(const WorkPtr& work) = 0;
    virtual bool IsClear(const WorkItem& work) const = 0;
    virtual void Cancel(const WorkPtr& work) = 0;
    virtual void Complete(const WorkPtr& work) = 0;
    virtual std::string MakeDescription(const WorkItem& work) const = 0;
    virtual bool HasOrdered(const ScheduleData*) const { return false; }
};

/// Makes a work wait until it is its turn in the queues of several `Schedulable` objects.
class MultipleOrderBarrier : public Barrier {
public:
    explicit MultipleOrderBarrier(const std::vector<const Schedulable*>& schedulables);

    bool Setup(const WorkPtr& work) override;
    bool IsClear(const WorkItem& work) const override;
    void Cancel(const WorkPtr& work) override;
    void Complete(const WorkPtr& work) override;
    std::string MakeDescription(const WorkItem& work) const override;
    bool HasOrdered(const ScheduleData* schedule) const override;

protected:
    std::string Describe(const std::string& name, const WorkItem& work) const;

    std::vector<std::shared_ptr<ScheduleData>> m_schedules;
};

/// Makes a work wait for its turn in the queue of one `Schedulable`.
class OrderBarrier : public MultipleOrderBarrier {
public:
    explicit OrderBarrier(const Schedulable& schedulable) : MultipleOrderBarrier({&schedulable}) {}
    std::string MakeDescription(const WorkItem& work) const override;

protected:
    ScheduleData& Schedule() const { return *m_schedules.front(); }
};

/// Lets a work overtake the normal works of a `Schedulable`, except the first one, which may be running already.
class HighOrderBarrier : public OrderBarrier {
public:
    using OrderBarrier::OrderBarrier;
    bool Setup(const WorkPtr& work) override;
    std::string MakeDescription(const WorkItem& work) const override;
};

/// Makes a work run directly after the running work of a `Schedulable`. Only that running work may submit it.
class EngageBarrier : public OrderBarrier {
public:
    using OrderBarrier::OrderBarrier;
    bool Setup(const WorkPtr& work) override;
    std::string MakeDescription(const WorkItem& work) const override;
};

/// Makes a work run directly after the running work of one `Schedulable`, `engaged`, and overtake the normal works of another one, `high`.
class EngageAndHighOrderBarrier : public MultipleOrderBarrier {
public:
    EngageAndHighOrderBarrier(const Schedulable& engaged, const Schedulable& high) : MultipleOrderBarrier({&engaged, &high}) {}
    bool Setup(const WorkPtr& work) override;
    std::string MakeDescription(const WorkItem& work) const override;
};

/// A timer that runs for some milliseconds, for a time span, or until a `DateTime`.
class Delay {
public:
    Delay(std::uint32_t milliseconds);
    Delay(TimeSpan span);
    Delay(const DateTime& date);

    void Start(std::function<void()> handler) { m_start(m_timer, std::move(handler)); }
    void Cancel() { m_timer.Cancel(); }
    /// True only for the first call.
    bool Expire() { return !m_expired.exchange(true); }
    bool IsExpired() const { return m_expired; }
    const std::string& Describe() const { return m_text; }

private:
    std::function<void(Asio::DeadlineTimer&, std::function<void()>)> m_start;
    std::string m_text;
    std::atomic<bool> m_expired{false};
    Asio::DeadlineTimer m_timer;
};

/// Makes a work wait until a delay is over.
class DelayBarrier : public Barrier {
public:
    template <class T>
    explicit DelayBarrier(const T& delay) : m_delay(delay) {}

    bool Setup(const WorkPtr& work) override;
    bool IsClear(const WorkItem&) const override { return m_delay.IsExpired(); }
    void Cancel(const WorkPtr&) override { m_delay.Cancel(); }
    void Complete(const WorkPtr&) override {}
    std::string MakeDescription(const WorkItem& work) const override;

private:
    Delay m_delay;
};

/// Adds a work to the queue of a `Schedulable` when a delay is over.
class DelayedOrderBarrier : public OrderBarrier {
public:
    DelayedOrderBarrier(const Schedulable& schedulable, std::uint32_t milliseconds) : OrderBarrier(schedulable), m_delay(milliseconds) {}

    bool Setup(const WorkPtr& work) override;
    bool IsClear(const WorkItem& work) const override { return m_delay.IsExpired() && OrderBarrier::IsClear(work); }
    void Cancel(const WorkPtr& work) override;
    std::string MakeDescription(const WorkItem& work) const override;

private:
    Delay m_delay;
};

}
