#pragma once

#include "networking/components/mission_component.h"

namespace kestrova::networking {

/// A request that succeeds inside Send without contacting the server.
template <class T>
class NetworkOperationStub : public IAsyncOperation<T> {
public:
    explicit NetworkOperationStub(T succeededArgs) : succeededArgs_(std::move(succeededArgs)) {}
    bool Send() override {
        this->Succeeded.Raise(succeededArgs_);
        return true;
    }

private:
    T succeededArgs_;
};

/// For the tutorial's battles, which take place without the server.
class StubBattlePreparationComponent : public IBattlePreparationComponent {
public:
    Request<EventArgs> HealSoldier(int) override { return Succeed(); }
    Request<EventArgs> ReanimateSoldier(int) override { return Succeed(); }
    Request<EventArgs> SetAirStrike(int) override { return Succeed(); }
    Request<EventArgs> ResetAirStrike() override { return Succeed(); }
    Request<EventArgs> RefillAirStrike() override { return Succeed(); }
    Request<EventArgs> RefillReanimations() override { return Succeed(); }
    Request<EventArgs> RefillHealings() override { return Succeed(); }

private:
    static Request<EventArgs> Succeed() {
        return std::make_shared<NetworkOperationStub<EventArgs>>(EventArgs());
    }
};

}  // namespace kestrova::networking
