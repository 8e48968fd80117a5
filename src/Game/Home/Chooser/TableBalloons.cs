using BalloonSystem;
using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Harbinet.Ui.Kit;
using Zivazo;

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
        fillableBalloonController.Fill([.. new[] { hasVideoTable ? advTableSprite : null, hasOfflineTable ? botTableSprite : null }.OfType<Sprite>()]);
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

/// <summary>Shows how far it is from the centred table to the next one.</summary>
public sealed class ChestTableBalloonController : TableBalloonControllerBase
{
    public ScoreBar progression = null!;
    public SceneObject lockClosed = null!;
    public SceneObject lockOpened = null!;
    public Transform shieldSocket = null!;

    GameTable? _nextTable;

    public void Fill(Action onClicked)
    {
        OnClickedAction = onClicked;
        Subscribe();
    }

    protected override bool ShouldShowBalloon(GameTable table)
    {
        _nextTable = ServiceLocator.GameTableCollection.GetMaterialTables(ServiceLocator.NowProvider.UtcNow)
            .Find(other => other.ChooseTableOrder > table.ChooseTableOrder);
        return _nextTable is not null && !table.HasTypeFeature(TableTypeFeature.TimeTable)
            && table.Chest is { IsRedeemed: false } && table.HasStateFeature(TableStateFeature.Unlocked);
    }

    protected override void OnTableCentered(GameTable table)
    {
        Log.Info($"Table centered: {table.ShortCode}");
        if (table.Chest is not { } chest || !ShouldShowBalloon(table))
            return;
        progression.CountUp(chest.CurrentScore, chest.TargetScore, seconds: 0.35f);
        shieldSocket.Clear();
        TableHeader.Of(_nextTable!)(shieldSocket);
        lockOpened.SetActive(chest.CurrentScore >= chest.TargetScore);
        lockClosed.SetActive(chest.CurrentScore < chest.TargetScore);
        Show();
    }
}
