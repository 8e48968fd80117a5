using Harbinet.App;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Ui;
using Zivazo;

namespace Harbinet.Tools.RandomPlay;

/// <summary>What must hold wherever the random player has got to, once the line is well again.</summary>
sealed class Inspection(Session session, Hands hands, TablePerson person)
{
    public const string Home = "HomePanel", QuitQuestion = "ExitGamePopup";

    /// <summary>Longer than a clip, the wait for a lost answer, or five spins of the wheel.</summary>
    const double Patience = 80;

    /// <summary>Enough for the lesson and for a match that can't be left.</summary>
    const double LongestWay = 1800;

    /// <summary>Screens that want an answer or a prize taken: their way out is a button.</summary>
    static readonly string[] LeftByAButton =
    [
        "Main", "TutorialChooser", "ChestV3Panel", "ActionDeniedGiftPopup", "RecoverMatchPopup",
        "WarningPopup", "AdventureMissionPopup", "ChampionshipConcludedPopup",
        "MaintenancePopup", "DownloadApp", "ConnectWithSocialPopup", "TermsAndConditions", "TournamentWonPopup", "TowerClubWarEndedPopup",
    ];

    /// <summary>Presses something where back doesn't lead on, as somebody does who isn't there to find that out.</summary>
    public bool IsObliging { get; init; }

    GameRig Rig => session.Rig;

    IEnumerable<string> Receipts => Preferences.Keys.Where(key => key.StartsWith($"TestBilling.receipt.{Rig.UserId}."));

    static string HolderOfTheBackKey => Popup.HasBackKey ? "a dialog"
        : BlackOverlayLoadingComponent.IsHeld ? "an overlay"
        : ConnectionLostComponent.IsShown ? "the lost connection"
        : "nobody";

    /// <summary>Back leads to the home, and there to the question whether to quit. Its answer shows that clicks get through too.</summary>
    public void GoHome()
    {
        session.Mishaps.End();
        session.Diary.Step($"looks for the way home from {Rig.Scene}");
        var (scene, since, end) = (Rig.Scene, session.Diary.Now, session.Diary.Now + LongestWay);
        while (!(Rig.Scene == QuitQuestion && hands.ClickNamed("stay") && session.WaitUntil(() => Rig.Scene == Home, within: 2)))
        {
            if (Rig.Scene != scene)
                (scene, since) = (Rig.Scene, session.Diary.Now);
            var stayed = session.Diary.Now - since;
            if (session.Diary.Now > end || stayed > (session.IsAtTheTable ? LongestWay : WantsAButton() ? 4 * Patience : Patience))
                throw new FaultFoundException(
                    $"There is no way out of {scene}. What can be pressed: {string.Join(", ", Reach.Pressables())}."
                    + $" The back key is held by {HolderOfTheBackKey}.");
            StepHomewards(stayed);
        }
    }

    /// <summary>
    /// Every counter that shows, and all that the game believes to hold, is the server's balance once nothing flies any more.
    /// </summary>
    /// <param name="isGiving">
    /// Gives a coin first: counters that were left waiting for something would look right until the next gain.
    /// </param>
    public void CompareCounters(bool isGiving = true)
    {
        session.Diary.Step("compares the counters");
        session.Wait(1);
        if (isGiving && Rig.IsLoaded)
            Rig.OnServer(static player => player.Wallet.Add("coins", 1, because: "test"));
        if (!session.WaitUntil(() => !Differences().Any(), Patience))
            throw new FaultFoundException($"On {Rig.Scene}, {string.Join("; ", Differences())}.");
    }

    /// <summary>
    /// What was paid for with money has been granted. No match and no purchase has taken a currency twice, or given it at two moments.
    /// </summary>
    public void CheckTheBooks()
    {
        if (!session.WaitUntil(() => Rig.IsLoaded && !Receipts.Any(), Patience))
            throw new FaultFoundException($"Paid for and not granted: {string.Join(", ", Receipts)}.");
        var twice = Rig.Server.Run(static core => core.Database.Query<(string Reason, string Currency)>(
            $"""
            select reason, currency from ledger where reason like 'match:%' or reason like 'purchase:%'
            group by account, reason, currency, change > 0 having count(distinct at) > 1 or (min(change) < 0 and count(*) > 1)
            """).ToArray());
        if (twice is [var (reason, currency), ..])
            throw new FaultFoundException($"The ledger has {currency} twice for {reason}.");
    }

    IEnumerable<string> Differences()
    {
        if (!Rig.IsLoaded)
            yield break;
        foreach (var id in Rig.Server.Run(static core => core.Goods.Currencies.Keys.ToArray()))
        {
            var balance = OnServer(id);
            if (Balances.Of(id) != balance)
                yield return $"the game holds {Balances.Of(id)} {id}, the server {balance}";
        }

        // What the player has yet to be shown on another screen is kept from the counters.
        if (Rig.Scene != Home)
            yield break;
        if (Time.Scale != 1)
            yield return $"the time runs at {Time.Scale} times its speed";
        foreach (var counter in Rig.Roots.SelectMany(static root => root.GetComponentsInChildren<UserCurrencyPanel>()))
            if (counter.currency.Id() is { } id && counter.value.Text != FoundationEngine.CoreEngineFormatter.FormatNumber(OnServer(id)))
                yield return $"the {counter.Name} shows {counter.value.Text}, the server has {OnServer(id)}";
    }

    long OnServer(string currency) => Rig.OnServer(player => player.Wallet.Balance(currency));

    /// <summary>
    /// Some dialogs are left by a button as well, an offer's step that is paid for, and the first steps, which lead the player by the hand.
    /// </summary>
    bool WantsAButton() => LeftByAButton.Contains(Rig.Scene) || Popup.HasBackKey
        || (Rig.Scene == "HomeOfferPopup" && ServiceLocator.NavigationSystem is NavigationSystem navigation
            && !navigation.CanNavigateBack())
        || (Rig.IsLoaded && ServiceLocator.ftueManager is { completed: false });

    void StepHomewards(double stayed)
    {
        if (session.IsAtTheTable)
        {
            LeaveTheTable();
            return;
        }

        // A ticket that has been chosen holds the player until it is scratched. A popup may lie over it.
        if (Rig.Scene == "TicketsPanel" && hands.Scratch())
            session.Wait(2);
        else if (stayed > 3 && (IsObliging || WantsAButton()))
            hands.ClickSomething();
        else if (Rig.Scene != QuitQuestion || stayed > 3)
            hands.GoBack();
        session.Wait(0.7);
    }

    /// <summary>Back opens the table's menu. Where that offers no way out, the match is played to its end.</summary>
    void LeaveTheTable()
    {
        if (!hands.ClickNamed("leave-yes") && !hands.ClickNamed("leave", "lobby"))
        {
            hands.GoBack();
            session.Wait(0.7);
            if (!hands.ClickNamed("leave"))
                session.Wait(5, person.Act);
        }

        session.Wait(0.7);
    }
}
