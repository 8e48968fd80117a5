namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>The picture that a kind of prize always has.</summary>
public sealed record PredefinedPrize(RedeemableType ItemType, Sprite? Sprite);
