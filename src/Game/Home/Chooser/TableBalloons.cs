using BalloonSystem;

namespace Harbinet.Home;

/// <summary>A balloon beside the chooser's list that shows for some centred tables, and goes when the list is dragged.</summary>
public abstract class TableBalloonControllerBase : Component
{
    public FillableBalloonController fillableBalloonController = null!;

    bool _balloonCurrentlyShown;

    protected Action? OnClickedAction { get; set; }

    static ChooseTableButtonEvents Channels => ServiceLocator.ChooserEvents;

    public virtual void OnBalloonClicked()
    {
        OnClickedAction?.Invoke();
        Hide();
    }

    protected virtual void OnTableCentered(GameTable table)
    {
        Log.Info($"[{GetType().Name}] Table centered: {table.ShortCode}");
        if (ShouldShowBalloon(table))
            Show();
    }

    protected abstract bool ShouldShowBalloon(GameTable table);

    protected override void OnDisable() => Unsubscribe();

    protected void Subscribe()
    {
        Unsubscribe();
        Channels.ChooseTableCenteredEvent.Subscribe(OnObjectCentered);
        Channels.ChooseTableBeginDragEvent.Subscribe(Hide);
    }

    protected void Unsubscribe()
    {
        Channels.ChooseTableCenteredEvent.Unsubscribe(OnObjectCentered);
        Channels.ChooseTableBeginDragEvent.Unsubscribe(Hide);
        Hide();
    }

    protected void Show()
    {
        fillableBalloonController.ShowBalloon();
        _balloonCurrentlyShown = true;
        Log.Info($"[{GetType().Name}] Balloon shown");
    }

    void Hide()
    {
        if (!_balloonCurrentlyShown)
            return;
        fillableBalloonController.HideBalloon();
        _balloonCurrentlyShown = false;
        Log.Info($"[{GetType().Name}] Balloon hidden programmatically");
    }

    void OnObjectCentered(SceneObject card)
    {
        // The list also moves without a drag; what was said of the table before must go.
        Hide();
        if (card.GetComponent<ChooseTableButtonController>() is { } button)
            OnTableCentered(button.Table);
        else
            Log.Warning($"[{GetType().Name}] No ChooseTableButtonController found on {card.Name}");
    }
}

/// <summary>Points to the time tables until the player has looked at one of the running event.</summary>
public sealed class TimeTableBalloonController : TableBalloonControllerBase
{
    static readonly string[] _timedTableShortCodes = ["TIMED_BOT", "TIMED_ADV"];

    public Sprite? advTableSprite;
    public Sprite? botTableSprite;

    GameTimeTable? _tableToCenter;

    static PersistentString CenteredTimeTableEventInstanceId => new($"[{ServiceLocator.UserId}] CenteredTimeTableEventInstanceId", "");

    public void Fill(bool hasVideoTable, bool hasOfflineTable, Action<GameTimeTable> goTo)
    {
        _tableToCenter = ServiceLocator.GameTableCollection.OnOffer(SettingsController.Mode).Where(IsTimed)
            .MaxBy(static table => table.ChooseTableOrder) as GameTimeTable;
        if (_tableToCenter is not { } target)
        {
            Unsubscribe();
            return;
        }

        OnClickedAction = () => goTo(target);
        fillableBalloonController.Fill(
            [.. new[] { hasVideoTable ? advTableSprite : null, hasOfflineTable ? botTableSprite : null }.OfType<Sprite>()]);
        Subscribe();
    }

    protected override bool ShouldShowBalloon(GameTable table)
    {
        var seen = CenteredTimeTableEventInstanceId;
        if (_tableToCenter?.Config.eventInstanceId is not { } instance || seen.HasValue && seen.Value == instance)
            return false;
        if (!IsTimed(table))
            return true;
        seen.Value = instance;
        Log.Info($"[TimeTableBalloonController] First time centering timed table, saved eventInstanceId: {instance}");
        return false;
    }

    static bool IsTimed(GameTable table) => _timedTableShortCodes.Any(table.ShortCode.Contains);
}

/// <summary>Shows how the centred table's chest fills, what it holds, and the table that it opens. A click leads there.</summary>
public sealed class ChestTableBalloonController : TableBalloonControllerBase
{
    /// <summary>How far the prizes make room for the words above them.</summary>
    const float WordsRoom = 17;

    public RectTransform prizes = null!;
    public TextLabel words = null!;

    public void Fill(Action onClicked)
    {
        OnClickedAction = onClicked;
        Subscribe();
    }

    protected override bool ShouldShowBalloon(GameTable table) =>
        !table.HasTypeFeature(TableTypeFeature.TimeTable) && table.Chest is { IsRedeemed: false }
        && table.HasStateFeature(TableStateFeature.Unlocked)
        && ServiceLocator.GameTableCollection.GetMaterialTables(ServiceLocator.NowProvider.UtcNow)
            .Exists(other => other.ChooseTableOrder > table.ChooseTableOrder);

    protected override void OnTableCentered(GameTable table)
    {
        if (!ShouldShowBalloon(table))
            return;
        prizes.Clear();
        var row = BalloonPrizeRaw.Build()(prizes).GetComponent<BalloonPrizeRaw>()!;
        foreach (var prize in ChooseTableButtonChestHandler.ContentsOf(table).Prizes)
            row.SetPrize(prize);
        words.Text = ChooseTableButtonChestHandler.PointsOf(table.Chest);
        prizes.AnchoredPosition = new Vector2(0, words.Text.Length > 0 ? -WordsRoom : 0);
        Show();
    }
}

/// <summary>
/// Lets one of its notes be seen at a time, the next after a while, and none while a balloon speaks. A note asks
/// for its turn by taking clicks.
/// </summary>
sealed class TakingTurns : Component, IPointerEnterHandler, IPointerExitHandler
{
    const double Turn = 6, FadeTime = 0.25;

    CanvasGroup[] places = [], notes = [];
    int current = -1;
    double end;
    bool isPointedAt;

    /// <param name="notes">Each fades by a canvas group of its own.</param>
    public static Element Of(params Element[] notes) => Area([.. notes.Select(static note => Area(note).With<CanvasGroup>(static place =>
            (place.Alpha, place.BlocksRaycasts) = (0, false)))]).With<TakingTurns>(static it =>
    {
        it.places = [.. it.Transform.Children.Select(static place => place.GetComponent<CanvasGroup>()!)];
        it.notes = [.. it.Transform.Children.Select(static place =>
            place.GetChild(0).GetComponentInChildren<CanvasGroup>(includeInactive: true)!)];
    });

    protected override void OnUpdate()
    {
        var (isSilent, asks) = (BalloonManager.IsOpen, current >= 0 && notes[current].BlocksRaycasts);
        // Nothing changes under a pointer that is about to click.
        if (!isSilent && asks && (isPointedAt || Time.Now < end))
            return;
        var next = isSilent ? -1 : Next();
        end = Time.Now + Turn;
        if (next == current)
            return;
        if (current >= 0)
            Fade(places[current], isShown: false);
        current = next;
        if (current >= 0)
            Fade(places[current], isShown: true);
    }

    public void OnPointerEnter(PointerEvent e) => isPointedAt = true;

    public void OnPointerExit(PointerEvent e) => isPointedAt = false;

    /// <summary>The next note that asks. The present one comes again if no other does.</summary>
    int Next()
    {
        for (var step = 1; step <= notes.Length; step++)
            if (notes[(current + step) % notes.Length].BlocksRaycasts)
                return (current + step) % notes.Length;
        return -1;
    }

    static void Fade(CanvasGroup place, bool isShown)
    {
        Tweens.Kill(place);
        place.BlocksRaycasts = isShown;
        place.TweenFade(isShown ? 1 : 0, FadeTime);
    }
}
