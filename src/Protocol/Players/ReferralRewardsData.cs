namespace Zivazo;

/// <summary>What an invitation brings to the one who is invited and to the one who invites.</summary>
[ConfigType("referralRewards")]
public sealed class ReferralRewardsData : ConfigObject
{
    /// <summary>How many friends a player may have, pending invitations included.</summary>
    public int maxTotalFriends = 50;
    public Referree referree = new();
    public Referrer referrer = new();

    public int MaxTotalFriends => maxTotalFriends;

    public sealed class Referree
    {
        public Reward[] rewards = [];
    }

    public sealed class Referrer
    {
        public Reward[] rewards = [];
        public int maxReferrals;
    }

    public sealed class Reward
    {
        public string type = "";
        public long value;
    }
}
