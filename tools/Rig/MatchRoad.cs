using System.Runtime.CompilerServices;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Home;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tools;

/// <summary>The way of a rigged player through a match.</summary>
public static class MatchRoad
{
    /// <summary>Matches are turned in long frames: nobody watches them.</summary>
    public const double LongFrame = 0.1;

    /// <summary>Opens the chooser on that table and presses its button.</summary>
    public static void ChooseTable(this GameRig rig, string shortCode)
    {
        ShowModeOf(shortCode);
        rig.Open("ChooseTablePanel", new ChooseTableSceneContext(shortCode));
        rig.Run(1);
        if (rig.Scene == DoublePrizeSceneController.SceneName)
            rig.Back();
        PressCardOf(shortCode);
    }

    public static void ShowModeOf(string shortCode) =>
        SettingsController.ZivazoGameMode.Value = ServiceLocator.GameTableCollection.Get(shortCode)?.GameMode.ToString() == "Zivazo";

    public static void PressCardOf(string shortCode) =>
        SceneManager.ActiveScene.Find(shortCode)!.GetComponent<ChooseTableButtonController>()!.OnButtonClicked();

    public static void WaitForCards(this GameRig rig) =>
        rig.RunUntil(static () => SceneManager.FindComponent<CardsOwner>() is { Hand.Count: > 0 }, frame: LongFrame);

    /// <summary>As if the player's team had won so much already, for a match that must end with a victory.</summary>
    public static void LeadBy(int points) =>
        SceneManager.FindComponent<MatchSceneController>()!.MatchState.scores.Add(new() { cardsScore = [points, 0] });

    /// <summary>Plays with the pointer until the end panel has shown everything.</summary>
    public static void PlayToTheEnd(this GameRig rig, TablePerson? person = null)
    {
        rig.PlayUntil(static () => SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true }, person);
        rig.RunUntil(static () => SceneManager.FindComponent<NewEndMatchPanelManager>()!.IsUnfolded, frame: LongFrame);
        rig.Run(0.5);
    }

    public static void PlayUntil(
        this GameRig rig, Func<bool> done, TablePerson? person = null, [CallerArgumentExpression(nameof(done))] string wanted = "") =>
        rig.RunUntil(done, within: 3600, (person ?? new(1) { LongestThought = 0.4 }).Act, LongFrame, wanted);

    /// <summary>Through the table's menu.</summary>
    public static void LeaveTheTable(this GameRig rig)
    {
        foreach (var button in (string[])["menu", "leave", "leave-yes"])
            rig.PressAtTheTable(button);
    }

    /// <summary>The home's hidden bars have buttons of the same names.</summary>
    public static void PressAtTheTable(this GameRig rig, string button)
    {
        if (!new TablePerson(0).PressNamed(button))
            throw new InvalidOperationException($"The table has no button '{button}' to press.");
        rig.Run(0.5);
    }
}
