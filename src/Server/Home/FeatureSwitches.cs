using Harbinet.Home;
using Harbinet.Server.Tables;

namespace Harbinet.Server.Home;

/// <summary>
/// Which of the twelve features a player has. The catalogue speaks for everybody: on, off, or the table-unlock points from which on it
/// is on, or the first step that opens it. Single players can be set apart.
/// </summary>
public sealed class FeatureSwitches : Feature
{
    const string File = "switches";

    static readonly string[] Names = [.. new FeatureBlockList().ToDictionary().Keys];

    /// <summary>The points from which on each is on; none for one that is off.</summary>
    Dictionary<string, long?> openings = null!;

    /// <summary>The first step that opens each; none for the others.</summary>
    Dictionary<string, string> openingSteps = null!;

    (string? Text, HashSet<string> Done) lastSteps = (null, []);

    /// <param name="feature">A field's name of <see cref="FeatureBlockList"/>.</param>
    public bool IsOn(Caller player, string feature) => player.Record<OwnSwitches>().switches.TryGetValue(feature, out var isOn)
        ? isOn
        : openingSteps.TryGetValue(feature, out var step)
            ? IsStepDone(player.Data.Text(FirstSteps.Key), step)
            : openings.GetValueOrDefault(feature) is { } points && UnlockPoints.Reaches(player, points);

    /// <summary>One call asks for the same player's steps again and again.</summary>
    bool IsStepDone(string progression, string step)
    {
        if (lastSteps.Text != progression)
            lastSteps = (progression, [.. openingSteps.Values.Where(each => FirstSteps.IsDone(progression, each))]);
        return lastSteps.Done.Contains(step);
    }

    /// <summary>Sets a switch for this player alone; an open game follows at once.</summary>
    public void Set(Caller player, string feature, bool isOn)
    {
        if (!Exists(feature))
            throw new ArgumentException($"'{feature}' is none of {string.Join(", ", Names)}.", nameof(feature));
        player.Record<OwnSwitches>().switches[feature] = isOn;
        Server.Feature<Store.Shop>().Refresh(player);
        Tell(player);
    }

    internal static bool Exists(string feature) => Names.Contains(feature);

    protected internal override void SetUp(Setup setup)
    {
        var file = Server.Catalogue.Read<Dictionary<string, object?>>(File);
        openingSteps = file.Where(static entry => entry.Value is string)
            .ToDictionary(static entry => entry.Key, static entry => (string)entry.Value!);
        openings = file.ToDictionary(entry => entry.Key, entry => OpeningOf(entry.Key, entry.Value));
        setup.Config("featureBlocks", "default",
            new { blocks = Names.Select(static id => new { id, messageKey = $"feature_locked_{id}" }).ToArray() });
        setup.OpenAppPart("featureBlocks", Of);

        // A game that stayed open while the server was away may have missed a change.
        setup.On<Arrived>(arrived => Tell(arrived.Player));
        // Before the features that push what has opened.
        setup.On<UnlockPointsRisen>(risen =>
        {
            if (openings.Values.Any(points => points is > 0 and var opening && risen.Reaches(opening)))
                Tell(risen.Player);
        }, order: int.MinValue);
        setup.On<UserDataChanged>(changed =>
        {
            if (changed.Key == FirstSteps.Key && openingSteps.Values.Any(step =>
                    !FirstSteps.IsDone(changed.Before, step) && FirstSteps.IsDone(changed.Player.Data.Text(FirstSteps.Key), step)))
                Tell(changed.Player);
        });
    }

    long? OpeningOf(string feature, object? value) => value switch
    {
        _ when !Exists(feature) =>
            throw Catalogue.Fault(File, feature, $"there is no such key; a switch is one of {string.Join(", ", Names)}"),
        bool isOn => isOn ? 0 : null,
        long and >= 0 and var points => points,
        string step when Server.Feature<FirstSteps>().Has(step) => null,
        _ => throw Catalogue.Fault(File, feature, "a switch is true, false, the unlock points that it opens at, or a first step"),
    };

    Dictionary<string, bool> Of(Caller player) => Names.ToDictionary(static id => id, id => IsOn(player, id));

    void Tell(Caller player) => player.Push(NotificationCodeId.FeatureBlock, Of(player));

    sealed class OwnSwitches
    {
        public Dictionary<string, bool> switches = [];
    }
}
