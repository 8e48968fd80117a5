using Harbinet.Foundation.DictionaryExtensions;
using Harbinet.Home;

namespace Harbinet.Server.Home;

/// <summary>Which of the twelve features a player has. The catalogue speaks for everybody; single players can be set apart.</summary>
public sealed class FeatureSwitches : Feature
{
    Dictionary<string, bool> common = null!;

    /// <param name="feature">A field's name of <see cref="FeatureBlockList"/>.</param>
    public bool IsOn(Caller player, string feature) =>
        player.Record<OwnSwitches>().switches.TryGetValue(feature, out var isOn) ? isOn : common.GetValueOrDefault(feature);

    /// <summary>Sets a switch for this player alone; an open game follows at once.</summary>
    public void Set(Caller player, string feature, bool isOn)
    {
        if (!common.ContainsKey(feature))
            throw new ArgumentException($"'{feature}' is none of {string.Join(", ", common.Keys)}.", nameof(feature));
        player.Record<OwnSwitches>().switches[feature] = isOn;
        Server.Feature<Store.Shop>().Refresh(player);
        Tell(player);
    }

    protected internal override void SetUp(Setup setup)
    {
        common = Server.Catalogue.Read<FeatureBlockList>("switches").ToDictionary();
        setup.Config("featureBlocks", "default",
            new { blocks = common.Keys.Select(static id => new { id, messageKey = $"feature_locked_{id}" }).ToArray() });
        setup.OpenAppPart("featureBlocks", Of);

        // A game that stayed open while the server was away may have missed a change.
        setup.On<Arrived>(arrived => Tell(arrived.Player));
    }

    Dictionary<string, bool> Of(Caller player) => common.Keys.ToDictionary(static id => id, id => IsOn(player, id));

    void Tell(Caller player) => player.Push(NotificationCodeId.FeatureBlock, Of(player));

    sealed class OwnSwitches
    {
        public Dictionary<string, bool> switches = [];
    }
}
