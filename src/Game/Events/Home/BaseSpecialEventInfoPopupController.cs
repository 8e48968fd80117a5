using Harbinet.Home;

namespace Harbinet.App;

/// <summary>
/// Tells what a table brings during an event: how much the player has, how much a win there gives, and how long that lasts.
/// </summary>
public abstract class BaseSpecialEventInfoPopupController<T> : PopupSceneController where T : BaseSpecialEvent
{
    public static readonly PopupShape Shape = PopupShape.OfHeight(800);

    public TextLabel ownedText = null!;
    public TextLabel amountText = null!;
    public Transform shieldSocket = null!;
    public TimerController timerController = null!;

    /// <summary>The popup's content.</summary>
    /// <param name="icon">What the event hands out.</param>
    public Element Build(string title, string icon) => PopupPanel(title, Close, false,
        TimerPill(260).At(new Vector2(0.5f, 1), 0, -120).Out<TimerController>(built => timerController = built),
        Area(Picture("ui/glow").Size(340, 340)).Size(200, 200).At(new Vector2(0.5f, 1), 0, -268).Scaled(1.15f)
            .Do(built => shieldSocket = built.Transform),
        WideRow(Theme.ButtonGap,
            Amount("event_info_table", icon, built => amountText = built),
            Amount("event_info_owned", icon, built => ownedText = built)).Bottom(190, 206, 56),
        SunButton("event_info_close".GetLocalization(), Close).Named("ok").Bottom(126, 52, 56));

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not GameTableCombinationDataContext { Table: { } table })
            return;
        Destroy(shieldSocket.GetComponentInChildren<TableHeader>()?.SceneObject);
        shieldSocket.Build(TableHeader.Of(table));
        ownedText.Text = CoreEngineFormatter.FormatNumber(GetOwnedAmount());
        if (SceneManager.Find(HomePanelController.SceneName)?.FindComponent<T>(includeInactive: true)?.GetSpecialRewardForTable(table)
            is { } reward)
            amountText.Text = reward.Amount;
        timerController.CountDownTo(GetEventEndDate());
        LeaveAt(GetEventEndDate());
    }

    protected abstract long GetOwnedAmount();

    protected abstract DateTime GetEventEndDate();

    static Element Amount(string key, string icon, Action<TextLabel> takeLabel) => Well(
        Text(key.GetLocalization(), Theme.BodyText, Theme.Muted).Top(44, 22, 20),
        IconAndText(icon, 76, null, Text("", 52, weight: FontWeight.ExtraBold).Out(takeLabel)).Bottom(96, 20, 20))
        .Layout(width: 0, flexibleWidth: 1);
}
