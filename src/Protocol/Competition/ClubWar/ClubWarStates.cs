namespace Harbinet.TowerClubWar.Server;

// On the wire all but the matchmaking's state are these names.

/// <summary>How far the war is for this player: whether it is shown, can be played, and what is missing.</summary>
public enum ClubWarCampaignState
{
    NotInitialized = 0,
    VisibleButNotPlayable = 1,
    RequiresClub = 2,

    /// <summary>There is no enemy, and none will come.</summary>
    MatchmakingUnavailable = 3,
    RequiresTutorial = 4,
    RequiresShadowTutorial = 5,
    Running = 6,
    ConcludedButVisible = 7,
    Closed = 8,
}

/// <summary>How far the battle between the two clubs is.</summary>
public enum ClubWarState
{
    NotInitialized = 0,

    /// <summary>The player came after the clubs were paired, and can only watch.</summary>
    RecentJoin = 1,
    WaitingForStart = 2,
    Ready = 3,
    WaitingForConclusion = 4,
    ConcludedAndRedeemable = 5,
    Closed = 6,
}

/// <summary>How the player's last attack went, until it has been shown.</summary>
public enum TowerClubBattleResult
{
    Unchanged = 0,
    Won = 1,
    Lost = 2,
    Draw = 3,
}

public enum TowerClubWarOutcome
{
    UnRedeemable = 0,
    Won = 1,
    Lost = 2,
    Draw = 3,
}

/// <summary>Whether shields can be bought, and if not, why.</summary>
public enum TowerClubWarShieldPurchasability
{
    NotInitialized = 0,
    Enabled = 1,
    NotLosing = 2,
    NoTowerPossessed = 3,
    ShieldsExausted = 4,
    RecentJoin = 5,
    WarPaused = 6,
    ShieldDisabled = 7,
}

public enum TowerClubWarMatchmakingState
{
    Invalid = 0,
    Matched = 1,
    ToMatch = 2,
    ToRematch = 3,
}
