namespace Harbinet.Home;

/// <summary>Hides its button from a player who hasn't got to the feature yet.</summary>
sealed class ShownWhileOpen : Component
{
    public Func<bool> IsOpen { get; set; } = null!;

    protected override void OnEnable() => GetComponentInChildren<HomeSlot>(includeInactive: true)!.IsShown = IsOpen();
}
