using com.Harbinet.Layout;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tools.RandomPlay;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tools.SeasonPlay;

/// <summary>The way of a regular player to a table, through the match and back.</summary>
sealed class Regular(Session session, Hands hands, Visitor visitor, TablePerson person)
{
    const double LongestMatch = 3600;

    /// <summary>Tables that the player was just told to be too dear.</summary>
    readonly HashSet<string> tooDear = [];

    string chosen = "";

    public SortedDictionary<string, int> Tables { get; } = new(StringComparer.Ordinal);

    GameRig Rig => session.Rig;

    /// <summary>False when the player didn't get to a table, as somebody without coins.</summary>
    public bool PlayAMatch()
    {
        session.Diary.Step("heads for a table");
        tooDear.Clear();
        for (var tries = 0; !session.IsAtTheTable; tries++)
        {
            if (tries == 40)
                return false;
            switch (Rig.Scene)
            {
                case Inspection.Home:
                    // Somebody may be explaining the home.
                    if (!hands.ClickNamed("play"))
                        hands.ClickSomething();
                    break;
                case "ChooseTablePanel" or "ChooseTableBundlePanel":
                    ChooseATable();
                    break;
                case "WaitingRoomPanel" or "MatchScene":
                    session.WaitUntil(() => session.IsAtTheTable, within: 60);
                    break;
                case "ActionDeniedCurrencyPopup":
                    tooDear.Add(chosen);
                    hands.GoBack();
                    break;
                case "ChooseMultiplierPopup" when tooDear.Contains(chosen):
                    hands.GoBack();
                    break;
                case "ChooseMultiplierPopup" when session.Happens(0.8) && hands.ClickNamed("stake-NoMultiplier", "stake-Low"):
                    break;
                default:
                    LookPast(tries);
                    break;
            }

            session.Wait(1);
        }

        PlayToTheEnd();
        return true;
    }

    public void PlayToTheEnd()
    {
        if (ScenesOmnibus.GetSceneContext("WaitingRoomPanel") is WaitingRoomSceneContext { GameTable.ShortCode: var table })
            Tables[table] = Tables.GetValueOrDefault(table) + 1;
        if (SceneManager.FindComponent<Lesson>() is { } lesson)
        {
            session.Diary.Step("follows the lesson");
            Rig.FollowLesson(lesson);
        }

        for (var end = session.Diary.Now + LongestMatch; session.IsAtTheTable && !session.ShowsAResult;)
        {
            if (session.Diary.Now > end)
                throw new FaultFoundException($"The match isn't over after {LongestMatch} s.");
            session.Wait(5, person.Act);
        }

        session.Wait(session.Between(1, 8));
        for (var tries = 0; session.IsAtTheTable && tries < 20; tries++)
        {
            if (!hands.ClickNamed("continue", "lobby"))
                hands.ClickSomething(static target => target.Name is not "rematch");
            session.Wait(2);
        }
    }

    /// <summary>A popup gets a look. From another panel, to which some of them lead, the player comes back.</summary>
    void LookPast(int tries)
    {
        var (scene, isOffTheWay) = (Rig.Scene, tries % 3 == 2 || !SceneManager.ActiveScene.IsPopup());
        if (isOffTheWay)
        {
            hands.GoBack();
            session.Wait(1);
        }

        if (Rig.Scene == scene)
            visitor.LookAround(2);
    }

    /// <summary>Mostly the one that the game proposes.</summary>
    void ChooseATable()
    {
        session.Wait(1.5);
        if (SceneManager.ActiveScene.FindComponent<SnappedScroll>() is not { LastCenteredObject: { } } cards)
            return;
        var way = session.Happens(0.5) ? 1 : -1;
        for (var steps = session.Happens(0.5) ? 0 : session.Chance.Next(1, 4); steps > 0; steps--)
            Drag(way);
        for (var steps = 0; steps < 12 && !IsOpen(cards.LastCenteredObject!); steps++)
            Drag(steps < 6 ? 1 : -1);
        chosen = cards.LastCenteredObject!.Name;
        session.Diary.Step($"chooses {chosen}");
        if (Rig.CanClick(cards.LastCenteredObject!))
            Rig.Click(cards.LastCenteredObject!);

        void Drag(int by)
        {
            if (!Rig.CanClick(cards.LastCenteredObject!))
                return;
            Rig.Drag(cards.LastCenteredObject!.Name, new(by * 0.4f * Math.Min(Screen.Width, Screen.Height), 0), seconds: 0.4);
            session.Wait(0.8);
        }
    }

    bool IsOpen(SceneObject card) => !tooDear.Contains(card.Name)
        && card.GetComponent<ChooseTableButtonController>()?.CurrentTable?.HasStateFeature(TableStateFeature.Unlocked) == true;
}
