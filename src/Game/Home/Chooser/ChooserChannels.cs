using com.Harbinet.Layout;

namespace Harbinet.Home;

/// <summary>Tells which card has come to rest in the middle of the chooser.</summary>
public sealed class ChooseTableCenteredEvent : GameEvent<SceneObject>
{
    SnappedScroll? _scroll;

    public void Initialize(SnappedScroll scroll) => _scroll = scroll;

    public void OnPanelCentered(int panel)
    {
        if (!_scroll.IsPresent())
            return;
        Log.Info($"OnPanelCentered {_scroll.Name}");
        if (!_scroll.SceneObject.ActiveInHierarchy || _scroll.LastCenteredObject is not { } card)
            return;
        Log.Info($"{_scroll.Name} is raising event");
        RaiseEvent(card);
    }
}

/// <summary>What the chooser, its cards and the widgets around them tell each other. The game has one set.</summary>
public sealed class ChooseTableButtonEvents
{
    public ChooseTableCenteredEvent ChooseTableCenteredEvent { get; } = new();
    public GameEvent ChooseTableBeginDragEvent { get; } = new();
    public GameModeChangedEvent GameModeChangedEvent { get; } = new();

    /// <summary>A booster has landed on the table with this short code.</summary>
    public GameEvent<string> CoinBoosterAppliedEvent { get; } = new();

    public GameEvent<string, long> CoinFeverAppliedEvent { get; } = new();
    public GameEvent<string, long> HayBoosterAppliedEvent { get; } = new();
}

/// <summary>What a card may ask of the chooser.</summary>
/// <param name="OnButtonClicked">Gets the card, whether its table counts for plinko, and a special event's id.</param>
/// <param name="ChangeTopText">Gets a localization key; none takes the text away.</param>
public readonly record struct ChooseTableButtonActions(
    Action<ChooseTableButtonController, bool, string> OnButtonClicked, Action<string?> ChangeTopText);

/// <summary>Names the table that the chooser puts in the middle when it opens.</summary>
public sealed record ChooseTableSceneContext(string centeredTableId) : ISceneContext;

/// <summary>What a running event adds to a table's prize.</summary>
public sealed record TableSpecialReward(Sprite? Sprite, string Amount, Action<GameTable>? NavigationAction);

/// <summary>How an event marks a table whose prize it multiplies.</summary>
public sealed record ChooseTableMultiplyIconData(Sprite? Sprite, Vector2 Offset, BalloonSystem.Orientation Orientation, string IconNameKey);
