using Harbinet.Foundation;
using Zivazo;

namespace Harbinet.Social;

public sealed class Duels_SendDuelRequestEventDataInput : BaseDataInput
{
    [Stored("otherUserId")] public string OtherUserId { get; set; } = "";

    public override string EventName => "Duels_SendDuelRequest";
}

/// <summary>Accepts a friend's duel.</summary>
public sealed class Duels_SendDuelResponseEventDataInput : BaseDataInput
{
    [Stored("otherUserId")] public string OtherUserId { get; set; } = "";

    /// <summary>Always false, and of no account.</summary>
    [Stored("accept")] public bool Accept { get; set; }

    public override string EventName => "Duels_SendDuelResponse";
}

public sealed class Duels_SetTutorialDoneEventDataInput : BaseDataInput
{
    public override string EventName => "Duels_SetTutorialDone";
}

/// <summary>Every duel call is answered with the whole state.</summary>
public sealed class Duels_GenericEventDataOutput : BaseDataOutput, IDuelsData
{
    [Stored("edition")] public string Edition { get; set; } = "";
    [Stored("phases")] public DuelTimeWindowPhase[] Phases { get; set; } = [];
    [Stored("matchWon")] public int MatchWon { get; set; }
    [Stored("tutorialDone")] public bool TutorialDone { get; set; }
    [Stored("recentFriends")] public string[] RecentFriends { get; set; } = [];
}
