using System.Collections;
using Harbinet.Home;
using Harbinet.Players;

namespace Harbinet.Events;

/// <summary>After a match that has lit the fire or put it out: what that means, and the ways on.</summary>
public sealed class CoinsEventStatusGainedEndMatch : Component
{
    public TextLabel titleText = null!, descriptionText = null!, buttonText = null!;
    public SceneObject rematchButton = null!, countDownContainer = null!, lossFire = null!, rays = null!, userInfoPanel = null!;

    /// <summary>Until the next match begins by itself, where matches do that.</summary>
    public int countDownSeconds = 15;

    Action? leave, rematch;
    Routine? countDown;

    /// <param name="isGained">Decides the colour of the ribbon.</param>
    /// <param name="price">What the next match costs.</param>
    /// <param name="setUp">Calls <see cref="Init"/>.</param>
    public static Element Build(bool isGained, string price, Action<CoinsEventStatusGainedEndMatch> setUp) =>
        Driven<CoinsEventStatusGainedEndMatch>(it => Area(
            Sunburst.Build(1700).At(new Vector2(0.5f, 1), 0, 150).Out<Sunburst>(static rays => rays.Swing()).Do(built => it.rays = built),
            Picture("fire/ring").At(new Vector2(0.5f, 1), 0, 150)
                .Containing(PlayerParts.MyPortrait(200).At(new Vector2(0.5f, 0.4f), pivot: new Vector2(0.5f)))
                .Do(built => it.userInfoPanel = built),
            Icon("fire/ember", 240).At(new Vector2(0.5f, 1), 0, 110).Do(built => it.lossFire = built),
            PopupPanel("", close: null, !isGained,
                Text("", 36, Theme.Muted, wrap: true).Fill(72, 200, 72, 90).Out<TextLabel>(text => it.descriptionText = text),
                WideRow(Theme.ButtonGap,
                    CreamButton("end_match_leave".GetLocalization(), it.OnLeavePressed, "glyphs/exit").Named("lobby")
                        .Layout(width: 0, flexibleWidth: 2),
                    SunButton("newMatch".GetLocalization(), it.OnContinuePressed, "glyphs/refresh").Named("rematch")
                        .WithSmallLine(price, Theme.OnSun, 32)
                        .Layout(width: 0, flexibleWidth: 3).Do(built => it.rematchButton = built)
                ).Bottom(130, 52, Theme.PanelPadding),
                Pill("dark", IconAndText("glyphs/clock", 30, Theme.Sun, WhiteText("", Theme.BodyText, color: Theme.Sun))).Size(170, 56)
                    .At(Vector2.UnitX, -Theme.PanelPadding, 200, Vector2.UnitX)
                    .Out<TextLabel>(text => it.buttonText = text).Do(built => it.countDownContainer = built)
            ).Do(built => it.titleText = built.Find("title")!.GetComponentInChildren<TextLabel>()!))
            .Do(_ => setUp(it)));

    /// <param name="rematch">Without one only leaving is offered.</param>
    public void Init(Action leave, Action? rematch, bool gained)
    {
        (this.leave, this.rematch) = (leave, rematch);
        var fire = ServiceLocator.ShortEventDataGetter.GetEvent(ShortEventType.ShortEventCoins);
        titleText.Text = (gained ? "fireevent_endmatch_obtained_title" : "fireevent_endmatch_lost_title").GetLocalization();
        descriptionText.Text = gained
            ? "fireevent_endmatch_obtained_desc1".GetLocalization(fire?.MultiplierPercentage ?? 0)
            : "fireevent_endmatch_lost_desc1".GetLocalization(fire?.Mission?.target ?? 0);
        userInfoPanel.SetActive(gained);
        rays.SetActive(gained);
        lossFire.SetActive(!gained);
        FXController.Instance?.PlaySound(gained ? SoundId.flameLit : SoundId.flameOut);
        var times = ServiceLocator.MainConfig.gameTimeoutsV2.ConfigForMode(SettingsController.Mode);
        rematchButton.SetActive(rematch is not null && times is { ContinueEnabled: true });
        countDownContainer.SetActive(rematchButton.ActiveSelf && times is { AutoRematchEnabled: true });
        if (countDownContainer.ActiveSelf)
            countDown ??= StartRoutine(CountDown());
    }

    public void OnLeavePressed() => leave?.Invoke();

    public void OnContinuePressed() => rematch?.Invoke();

    IEnumerator CountDown()
    {
        buttonText.Text = $"{countDownSeconds}";
        for (var left = countDownSeconds; left > 0;)
        {
            yield return new WaitForSeconds(1);
            buttonText.Text = $"{--left}s";
        }

        OnContinuePressed();
    }
}
