namespace ZivazoV2;

/// <summary>The further rewards that the end of a match may show.</summary>
[Flags]
enum RewardKinds
{
    None = 0,
    Collectibles = 1,
    Ingredients = 2,
    Ticket = 4,
    ClubChest = 8,
}

static class RewardKindsExtension
{
    public static bool MayShow(this MatchType type, RewardKinds kind) => (type switch
    {
        MatchType.NORMAL or MatchType.DEBUG or MatchType.TOURNAMENT or MatchType.SUPERV2 => ~RewardKinds.None,
        MatchType.CLUB_WAR => RewardKinds.Ingredients | RewardKinds.Ticket,
        MatchType.CLUB_CHALLENGE => ~RewardKinds.Ingredients,
        MatchType.COUPON_FACTORY or MatchType.ADVENTURE => RewardKinds.Ticket | RewardKinds.ClubChest,
        MatchType.DUEL => ~RewardKinds.Collectibles,
        _ => RewardKinds.None,
    }).HasFlag(kind);
}
