namespace Harbinet.Support;

/// <summary>A notice of the help desk: perhaps with the time for which it holds.</summary>
public sealed class TooManyMessagesSceneController : PopupSceneController
{
    /// <summary>An end that far away counts as none.</summary>
    static readonly TimeSpan LongestCountDown = TimeSpan.FromDays(100);

    public TextLabel titleText = null!, descriptionText = null!, timerText = null!, timerLabelText = null!;
    public RectTransform[] layoutToRebuildRectTransform = [];
    public SceneObject timerObj = null!, iconObj = null!;
    public TimerController timer = null!;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not TooManyMessagesSceneContext { PopupData: var popup } notice)
            return;
        iconObj.GetComponentInChildren<Image>(includeInactive: true)!.Sprite = Sprites.Get(notice.IsBanPopup ? "notices/muted"
            : ServiceLocator.MainConfig.support.isAttended ? "notices/busy-desk" : "notices/empty-desk");
        var end = DateTimeUtils.ParseStringToDate(popup.active.to, "O").ToUniversalTime();
        var left = end - ServiceLocator.NowProvider.UtcNow;
        var hasTimer = popup.customData.useTimer && left > TimeSpan.Zero && left < LongestCountDown;
        timerObj.SetActive(hasTimer);
        if (hasTimer)
        {
            timer.Initialize(end, reset: true);
            timer.StartTimer(timerText);
            timerLabelText.SceneObject.SetActive(popup.customData.timerLabelKey != "");
            timerLabelText.Text = PhraseLocalization.GetTranslationText(popup.customData.timerLabelKey) ?? "";
        }

        titleText.Text = TextOf(popup.title);
        descriptionText.Text = TextOf(popup.text);
        foreach (var layout in layoutToRebuildRectTransform)
            LayoutRebuilder.ForceRebuildImmediate(layout);
    }

    static string TextOf(string key) => PhraseLocalization.GetTranslationText(key) ?? key;
}

abstract class HelpDeskNoticeScene : PopupScene<TooManyMessagesSceneController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(980);

    protected override Element Content(TooManyMessagesSceneController popup) => PopupPanel("", popup.Close, false,
        Column(16,
            Area(Icon("notices/busy-desk", 330)).Layout(height: 330).Do(built => popup.iconObj = built),
            NoticeText("").Layout(height: 190, flexibleHeight: 1).Out<TextLabel>(label => popup.descriptionText = label),
            Column(6,
                Text("", 30, Theme.Muted).Layout(height: 44).Out<TextLabel>(label => popup.timerLabelText = label),
                Area(Pill("dark", IconAndText("glyphs/clock", 34, Theme.Sun, WhiteText("", 32, color: Theme.Sun))).Size(320, 68))
                    .Layout(height: 68).With<TimerController>(timer => popup.timer = timer)
                    .Out<TextLabel>(label => popup.timerText = label)
            ).Layout(height: 118).Do(built => popup.timerObj = built),
            SunButton("cheater_confirm_button".GetLocalization(), popup.Close).Named("confirm").Layout(height: 126)
        ).Fill(56, 52, 56, 104).Do(built => popup.layoutToRebuildRectTransform = [built.RectTransform!])
    ).Do(panel => popup.titleText = panel.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);
}

/// <summary>For whoever may not write to the help desk.</summary>
[Scene(SceneName)]
sealed class HelpDeskBannedScene : HelpDeskNoticeScene
{
    public const string SceneName = "helpdesk_banned_popup";
}

/// <summary>For what the server has to say to all.</summary>
[Scene("helpdesk_notice_popup")]
sealed class HelpDeskServerNoticeScene : HelpDeskNoticeScene;
