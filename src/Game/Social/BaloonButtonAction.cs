namespace Harbinet.Social;

/// <summary>What one button of the menu beside a player says and does.</summary>
public sealed record BaloonButtonAction(string locKey, Action buttonAction, bool interactable = true);
