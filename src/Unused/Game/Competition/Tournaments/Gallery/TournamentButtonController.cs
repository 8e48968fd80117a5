using System.Globalization;
using Harbinet.Home;
using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Tournament;

/// <summary>An older way to the tournaments from the home's menu. The events' tile leads there now.</summary>
public sealed class TournamentButtonController : Component, IMenuComponentButton
{
    const string tournamentPPkey = "[TournamentButtonController] Mode:{0} - ID:{1}";
    const string tournamentDayPPkey = "[TournamentButtonController] Baloon Day";

    public TextLabel timerText = null!, buttonTitleText = null!;
    public MenuBalloon menuBalloon = null!;
    public NotificationIconController notificationIconController = null!;
    public ButtonColorSwitch colorSwitch = null!;
    public string newTournamentKey = "tournament_button_new", endTournamentKey = "tournament_button_end";

    bool initialized, baloonSeen;
    Routine? doLoadGraphic;

    public string SceneName => MultiTournamentSceneController.SceneName;

    static MultiTournamentManager Tournaments => ServiceLocator.MultiTournamentManager;

    public void OnShow()
    {
        if (initialized)
            return;
        if (Tournaments.Initialized)
            LoadButtonGraphics(fromClick: false);
        else
            doLoadGraphic ??= StartRoutine(LoadLater());

        System.Collections.IEnumerator LoadLater()
        {
            yield return new WaitUntil(static () => Tournaments.Initialized);
            doLoadGraphic = null;
            LoadButtonGraphics(fromClick: false);
        }
    }

    public void OnHide() { }

    public void LoadButtonGraphics(bool fromClick)
    {
        initialized = true;
        var (all, now) = (Tournaments.GetTournaments(), ServiceLocator.NowProvider.UtcNow);
        var running = all.FindAll(static it => it.Config.IsActive());
        var underWay = running.Count(static it =>
            it.Status is TournamentStatus.SUBSCRIBED or TournamentStatus.WON or TournamentStatus.PLAYING);
        notificationIconController.SetBadge(underWay < 1 ? null : $"{underWay}");

        var isWon = running.Exists(static it => it.Status == TournamentStatus.WON);
        var hasNews = !isWon && new[] { GameMode.Zivazo, GameMode.Coinche }.Any(mode => running.Exists(it =>
            Preferences.GetInt(string.Format(CultureInfo.InvariantCulture, tournamentPPkey, mode, it.TournamentID)) == 0));
        colorSwitch.SwitchTo(isWon || hasNews ? SwitchOption.Hightlighted : fromClick ? SwitchOption.Selected : SwitchOption.Normal);
        ShowBalloon(hasNews && Preferences.GetInt(tournamentDayPPkey) != now.DayOfYear ? newTournamentKey
            : running.Exists(it => it.Status == TournamentStatus.SUBSCRIBED && it.Config.CanPlay.To - now < TimeSpan.FromDays(1))
                ? endTournamentKey
            : null, now.DayOfYear);

        var isComing = running is [] && all is [var next, ..] && next.Config.CanPlay.From > now;
        timerText.SceneObject.SetActive(isComing);
        buttonTitleText.SceneObject.SetActive(!isComing);
        if (isComing)
            SceneObject.GetOrAdd<TimerController>().CountDownTo(all[0].Config.CanPlay.From);
    }

    protected override void OnEnable() => OnShow();

    protected override void OnDisable() => (initialized, doLoadGraphic) = (false, null);

    void ShowBalloon(string? key, int day)
    {
        if (baloonSeen || key is null)
        {
            menuBalloon.Hide();
            return;
        }

        if (key == newTournamentKey)
            Preferences.SetInt(tournamentDayPPkey, day);
        menuBalloon.Show(key);
        baloonSeen = true;
    }
}
