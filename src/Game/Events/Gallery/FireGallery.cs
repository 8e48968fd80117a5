using ZivazoV2;
using ZivazoV2.Gallery;

namespace Harbinet.Events;

/// <summary>A victory that lights the fire; "continue" goes on to what that means.</summary>
[Scene("Gallery.FireLit")]
sealed class FireLitGallery : PanelGallery
{
    protected override void Open(Marshall marshall) => marshall.EndMatch(new()
    {
        win = true, team0score = 512, team1score = 388, wonCoins = 250, wonTokens = 1, canAffordRematch = true,
        tableHasFireEvent = true, fireStateChange = true, hasFireBonus = true, fireBonusPercentage = 25, coinMultiplier = 1.25f,
    });
}

[Scene("Gallery.FireOut")]
sealed class FireOutGallery : PanelGallery
{
    protected override void Open(Marshall marshall) => marshall.EndMatch(
        new() { team0score = 388, team1score = 512, canAffordRematch = true, tableHasFireEvent = true, fireStateChange = true });
}
