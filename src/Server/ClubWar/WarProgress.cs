using Harbinet.TowerClubWar.Server;

namespace Harbinet.Server.ClubWar;

/// <summary>What a player has had and seen of one war. What was done in it stands in the roster.</summary>
sealed class WarProgress : EditionRecord
{
    public bool hasSeenMatchmaking;

    /// <summary>The goals that are paid, by what they ask for.</summary>
    public List<int> goalsPaid = [];

    public bool isChestPaid;

    /// <summary>Of the older screens: the tower and option chosen for the next match at a war table.</summary>
    public AttackTowerMessage? attack;

    /// <summary>Of the older screens: what the open matches were paid for, by their ids.</summary>
    public Dictionary<string, AttackTowerMessage> battles = [];

    /// <summary>Of the older screens: how their last battle went, until they have shown it.</summary>
    public LastBattleData? lastBattle;
}

/// <summary>Done once in a player's life.</summary>
sealed class WarLessons
{
    public bool isDone;
    public bool isShadowDone;
}
