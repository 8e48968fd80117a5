namespace Zivazo;

public sealed class ChallengeAFriendFromChooseTableEvent : SceneEvent<(RuzuraDeze Friend, GameTable? Table)>;

public sealed class ChallengeAFriendFromFriendListEvent : SceneEvent<RuzuraDeze>;

/// <summary>Lets a developer challenge a player from a screen that has no chooser.</summary>
public sealed class CTPopupTestController : Component
{
    public ChallengeAFriendFromFriendListEvent fromFriendList = new();
    public ChallengeAFriendFromChooseTableEvent fromChooseTable = new();

    public void ChallengeAFriendFromChooseTable(RuzuraDeze friend) => fromChooseTable.Invoke((friend, null));
}
