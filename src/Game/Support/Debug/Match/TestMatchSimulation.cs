using System.Globalization;
using Harbinet.Store.Backend;
using Harbinet.Zivazo.Core.Rules;
using static Zivazo.TagMultiplierExtensions;

namespace Harbinet.Support;

/// <summary>Starts and ends a match on the server without playing it, and shows what it would pay.</summary>
public sealed class TestMatchSimulation : Component
{
    const string MatchId = "test";

    public DropDown dropdownTable = null!;
    public DropDown dropdownOutcome = null!;
    public TextLabel startMatchResult = null!;
    public TextLabel endMatchResult = null!;
    public InputField multiplier = null!;

    MatchResult Outcome => Enum.Parse<MatchResult>(dropdownOutcome.Text, ignoreCase: true);

    /// <summary>Nothing when the field holds no number.</summary>
    TableMultiplier? Stake
    {
        get
        {
            if (float.TryParse(multiplier.Text, NumberStyles.Float, CultureInfo.CurrentCulture, out var value))
                return new(value, value, MultiplierType.Low);
            Developers.Tell("Entry is not valid!");
            return null;
        }
    }

    public void Reset()
    {
        startMatchResult.Text = endMatchResult.Text = "";
        multiplier.Text = "1";
    }

    public void StartMatch()
    {
        if (Stake is { } stake)
            ServiceLocator.UserManager!.StartMatch(
                new(false, 0),
                new() { matchConfigKey = dropdownTable.Text, matchId = MatchId, tableMultiplier = stake },
                answer => startMatchResult.Text = answer.Result ? Prize(answer.OutcomeRewards.win) : "Failure: the server did not confirm",
                error => startMatchResult.Text = $"Failure: {error.Message}",
                null);
    }

    public void EndMatch()
    {
        if (Stake is not { } stake)
            return;
        var outcome = Outcome;
        ServiceLocator.UserManager!.EndMatch(
            new()
            {
                matchConfigKey = dropdownTable.Text,
                matchId = MatchId,
                matchResult = new() { result = outcome },
                tableMultiplier = stake
            },
            null,
            answer => endMatchResult.Text = Prize(outcome switch
            {
                MatchResult.Lost => answer?.lose,
                MatchResult.Won => answer?.win,
                MatchResult.Draw => answer?.tie,
                _ => null,
            }),
            error => endMatchResult.Text = $"Failure: {error.Message}",
            null);
    }

    protected override void OnStart()
    {
        dropdownTable.SetOptions(ServiceLocator.MainConfig.tables.Select(static table => table.shortCode));
        dropdownOutcome.SetOptions(Enum.GetNames<MatchResult>(), (int)MatchResult.Won);
        Reset();
    }

    static string Prize(RewardAmount[]? rewards) => $"Success. Prize: {(rewards ?? []).ToValueIconString(" ")}";
}
