using Harbinet.Players;
using Harbinet.Server.Social;

namespace Harbinet.Server.Players;

/// <summary>
/// Who invited whom. Both are rewarded once, each when they ask for it. They become friends when the inviter has seen who it is: the
/// invitation is only what the invited's game says.
/// </summary>
sealed class Referrals : Feature
{
    ReferralRewardsData rules = new();

    protected internal override void SetUp(Setup setup)
    {
        rules = Server.Catalogue.Read<ReferralRewardsData>("referrals");
        setup.Config("referralRewards", "default", rules);
        setup.Tables("referrals", """
            create table referrals(
                invited text primary key references accounts on delete cascade, inviter text not null,
                invited_paid integer not null default 0, inviter_paid integer not null default 0) without rowid;
            create index referrals_by_inviter on referrals(inviter);
            """);
        setup.On<AccountErasing>(erasing =>
            Server.Database.Execute($"update referrals set inviter = '' where inviter = {erasing.Player.Id}"));
        setup.Check(() =>
        {
            if (Rewards([.. rules.referree.rewards, .. rules.referrer.rewards])
                .FirstOrDefault(reward => !Server.Goods.IsReward(reward.id)) is { } unknown)
                throw Catalogue.Fault("referrals", unknown.id, "there is no such currency");
        });
    }

    /// <summary>Two parts of the game handle each link, so the same acceptance holds until its reward is paid.</summary>
    [Call("Referral_Accept")]
    Referral_AcceptEventDataOutput Accept(Caller player, Referral_AcceptEventDataInput request)
    {
        if (request.referrerId == player.Id || Server.FindPlayer(request.referrerId) is not { } inviter)
            return new();
        if (Server.Database.Execute(
            $"insert into referrals(invited, inviter) values({player.Id}, {inviter.Id}) on conflict do nothing") == 1)
            Server.Feature<Friendships>().Introduce(player, inviter);
        var standing = Server.Database.First<string>($"select inviter from referrals where invited = {player.Id} and not invited_paid");
        return new() { ReferralAccepted = standing == inviter.Id };
    }

    [Call("Referral_Query")]
    Referral_QueryEventDataOutput Query(Caller player)
    {
        var due = DueTo(player);
        return new() { NeedsRewarding = due.Count > 0, Referrees = due };
    }

    [Call("Referral_Reward")]
    void Reward(Caller player, Referral_RewardEventDataInput request)
    {
        if (request.referrees.Count == 0)
        {
            if (Server.Database.Execute($"update referrals set invited_paid = 1 where invited = {player.Id} and not invited_paid") == 1)
                player.Wallet.Grant(Rewards(rules.referree.rewards), because: "invited");
            return;
        }

        foreach (var invited in DueTo(player).Intersect(request.referrees))
        {
            Server.Database.Execute($"update referrals set inviter_paid = 1 where invited = {invited}");
            player.Record<RewardedInvitations>().count++;
            Server.Feature<Friendships>().Introduce(player, Server.Player(invited));
            player.Wallet.Grant(Rewards(rules.referrer.rewards), because: "invitation");
        }
    }

    List<string> DueTo(Caller inviter)
    {
        var left = Math.Max(0, rules.referrer.maxReferrals - inviter.Record<RewardedInvitations>().count);
        return Server.Database.Query<string>(
            $"select invited from referrals where inviter = {inviter.Id} and not inviter_paid limit {left}");
    }

    static IEnumerable<RewardAmount> Rewards(ReferralRewardsData.Reward[] rewards) =>
        rewards.Select(static reward => Amounts.Reward(Goods.CurrencyPrefix + reward.type, reward.value));

    /// <summary>Counted here, since a referral goes with the invited account.</summary>
    sealed class RewardedInvitations
    {
        public int count;
    }
}
