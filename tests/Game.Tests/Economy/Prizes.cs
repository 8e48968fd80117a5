using Harbinet.Economy;
using Zivazo;

namespace Harbinet.Tests.Economy;

static class Prizes
{
    public static PrizeContainer Of(params (string Id, long Amount)[] rewards) =>
        new(rewards.Select(static reward => new RewardAmount { id = reward.Id, amount = reward.Amount }));
}
