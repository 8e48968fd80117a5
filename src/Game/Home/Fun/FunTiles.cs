using Harbinet.FTUE;
using Harbinet.MiniGames;

namespace Harbinet.Home;

/// <summary>A section's tile: picture, title, subtitle, and what is new, running out, locked or waiting.</summary>
public class FunSectionTemplateController : Component
{
    TextLabel timerText = null!, notificationText = null!;
    SceneObject newSectionGobj = null!, timerGobj = null!, ftueLockGobj = null!, notificationObj = null!;
    TimerController timerController = null!;
    Action? onSectionPressed;

    public static Element Build(FunSectionData data) => Area().Layout(height: 240).Named(data.TitleKey)
    .With<FunSectionTemplateController>(it => it.Transform.Build(
        HomeLook.Ground(data.GetChannelColor(), new(0, 0.5f, 130), new(0, 0.5f, 130)),
        Icon("icons/star", 170).At(new Vector2(0, 0.5f), 140, 6)
            .Out<Image>(picture => (picture.Sprite, picture.PreserveAspect) = (data.SectionSprite, true)),
        WhiteText(data.TitleKey.GetLocalization() ?? "", 50, align: TextAlignment.CapitalLeft).Fill(280, 140, 130, 30),
        WhiteText(data.SubTitleKey.GetLocalization() ?? "", 30, FontWeight.Bold, TextAlignment.CapitalLeft).Fill(280, 98, 130, 100),
        Pill("dark", IconAndText("glyphs/clock", 28, Theme.Sun, WhiteText("", 26, color: Theme.Sun)))
            .Size(250, 52).At(Vector2.Zero, 404, 62)
            .With<TimerController>(timer => it.timerController = timer)
            .Do(built => it.timerGobj = built).Out<TextLabel>(label => it.timerText = label),
        Pill("sun", Text("fun_new".GetLocalization(), Theme.LabelText, Theme.OnSun, FontWeight.ExtraBold))
            .Size(170, 46).At(new Vector2(0, 1), 110, -6).Do(built => it.newSectionGobj = built),
        Icon("icons/lock", 90).At(new Vector2(1, 0.5f), -80, 6).Do(built => it.ftueLockGobj = built),
        Badge("").At(Vector2.One, -14, -12).Do(built => it.notificationObj = built).Out<TextLabel>(label => it.notificationText = label)
    )).Pressable<FunSectionTemplateController>(static tile => tile.OnSectionPressed());

    public virtual void SetSectionData(FunSection section)
    {
        var now = ServiceLocator.NowProvider.UtcNow;
        onSectionPressed = section.IsLockedByFtue ? ExplainLock : section.OnSectionPressed;
        newSectionGobj.SetActive(section.IsNew);
        ftueLockGobj.SetActive(section.IsLockedByFtue);
        notificationObj.SetActive(section.NotificationCount > 0);
        notificationText.Text = $"{section.NotificationCount}";
        timerGobj.SetActive(section.sectionData.hasTimer && section.StartDate < now && now < section.EndDate);
        if (!timerGobj.ActiveSelf)
            return;
        timerController.Initialize(section.EndDate, reset: true);
        timerController.OnEndTimer.AddListener(section.OnTimerEnded);
        timerController.StartTimer(timerText);
    }

    protected void SetPressed(Action pressed) => onSectionPressed = pressed;

    public void OnSectionPressed() => Punch(Transform, onSectionPressed);

    protected static void Punch(Transform pressed, Action? then)
    {
        if (!Tweens.IsTweening(pressed))
            pressed.TweenPunchScale(new Vector3(0.06f), 0.25).SetEase(Ease.OutElastic).OnComplete(() => then?.Invoke());
    }

    protected static void ExplainLock() => ToastManager.ShowLocalized("fun_locked", ToastType.Key);
}

/// <summary>The tile of the mini-games, with a button for each.</summary>
public sealed class MinigamesSectionTemplateController : FunSectionTemplateController
{
    MinigameFunTemplateController borTemplate = null!, ticketsTemplate = null!;

    public static Element Build() =>
        WideRow(Theme.GroupGap).Layout(height: 320).Named("mini-games").With<MinigamesSectionTemplateController>(static it =>
            it.Transform.Build(
                MinigameFunTemplateController.Build("rose").Out<MinigameFunTemplateController>(button => it.borTemplate = button),
                MinigameFunTemplateController.Build("violet").Out<MinigameFunTemplateController>(button => it.ticketsTemplate = button)));

    public override void SetSectionData(FunSection section)
    {
        var isLocked = FunSection.IsAhead(FirstStepIds.ShowMetagame);
        borTemplate.Fill(isLocked ? ExplainLock : OnBorClicked, Sprites.Get("icons/red-or-black"), "minigame_black_or_red", isLocked,
            BlackOrRedHelper.Instance.OwnedInitialMatches);
        ticketsTemplate.Fill(isLocked ? ExplainLock : OnTicketsClicked, Sprites.Get("icons/scratch-high"), "tickets", isLocked,
            ScratchTicketHelper.Instance.GetOwnedVG());
    }

    public void OnBorClicked() =>
        Punch(borTemplate.Transform, static () => ServiceLocator.NavigationSystem.EnqueueNavigation(RedOrBlackController.SceneName));

    public void OnTicketsClicked() =>
        Punch(ticketsTemplate.Transform, static () => ServiceLocator.NavigationSystem.EnqueueNavigation(SwitchCanvasController.SceneName));
}

public sealed class MinigameFunTemplateController : Component
{
    Image iconImage = null!;
    TextLabel titleText = null!, minigameAmount = null!;
    SceneObject lockPanel = null!, counter = null!;

    public static Element Build(string color) => Area().Layout(0, flexibleWidth: 1).Pressable()
    .With<MinigameFunTemplateController>(it => it.Transform.Build(
        HomeLook.Ground(color, new(0.5f, 0.6f), new(0.5f, 0.6f)),
        Icon("icons/star", 170).At(new Vector2(0.5f), 0, 42).Out<Image>(icon => it.iconImage = icon),
        WhiteText("", 40).Bottom(60, 40, 24).Out<TextLabel>(label => it.titleText = label),
        Icon("icons/lock", 80).At(Vector2.One, -64, -64).Do(built => it.lockPanel = built),
        Badge("").Size(76, 48).At(Vector2.One, -24, -12).Do(built => it.counter = built)
            .Out<TextLabel>(label => it.minigameAmount = label)));

    public void Fill(Action pressed, Sprite sprite, string titleKey, bool locked, long amount)
    {
        GetComponent<Button>()!.OnClick.AddListener(pressed);
        Name = titleKey;
        iconImage.Sprite = sprite;
        titleText.Text = titleKey.GetLocalization();
        minigameAmount.Text = $"x{amount}";
        lockPanel.SetActive(locked);
        counter.SetActive(!locked && amount > 0);
    }
}
