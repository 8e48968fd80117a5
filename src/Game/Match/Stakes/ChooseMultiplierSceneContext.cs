namespace Zivazo;

/// <summary>What "ChooseMultiplierPopup" is opened with. The popup goes nowhere by itself: that is up to the callback.</summary>
public sealed record ChooseMultiplierSceneContext(
    GameTable CurrentTable, Action<GameTable, WaitingRoomSceneContext>? OnMultiplierChosen, bool DoesTableContributeToPlinko = false)
    : ISceneContext;
