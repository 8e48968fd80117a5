using System.Diagnostics.CodeAnalysis;
using Harbinet.Home;

namespace Zivazo;

/// <summary>The switch for raised stakes.</summary>
public sealed class MultiplierFeatureBlocker : FeatureBlocker
{
    const string FeatureId = nameof(FeatureBlockList.tableMultiplier);

    public MultiplierFeatureBlocker() => featureId = FeatureId;

    /// <summary>Whether the player may choose a stake there; a table needs both raised ones for that.</summary>
    public static bool IsMultiplierEnabled(GameTable table) => table.TableMultipliers.Length > 2 && IsOn;

    /// <summary>Whether gains are shown as multiplied by that stake.</summary>
    public static bool Shows([NotNullWhen(true)] TagMultiplierExtensions.TableMultiplier? stake) => stake is { IsRaised: true } && IsOn;

    static bool IsOn => ServiceLocator.FeatureBlockModel.IsFeatureEnabled(FeatureId);
}
