using System.Collections;

namespace Harbinet.Home;

/// <summary>
/// While the player looks at the home, the costly pictures of the chooser and the store are drawn, so that these open smoothly.
/// </summary>
sealed class NeighbourPictures : Component
{
    /// <summary>Good enough for the moment in which they fade in, and a quarter of the memory.</summary>
    const float Coarseness = 0.5f;

    static readonly string[] Chooser =
    [
        "home/curtain", "home/chain", "home/corner", "home/flag", "chests/wood", "icons/double-coins", "icons/flag",
        "icons/hourglass", "icons/lock", "ui/balloon", "ui/panel", "ui/ribbon-coral", "ui/well", .. AllOf("ranks/shield-"),
    ];

    static readonly string[] Store = ["ui/rays", "chests/free", .. AllOf("store/")];

    protected override void OnEnable() => StartRoutine(DrawAhead());

    IEnumerator DrawAhead()
    {
        // The home's own pictures come first.
        yield return new WaitForSeconds(0.3);
        Ui.Backdrop.DrawAhead("table/room");
        Ui.Backdrop.DrawAhead("table/terrace");
        var places = ServiceLocator.GameTableCollection.OnOffer(SettingsController.Mode).Select(static table => table.Look().Picture);
        foreach (var key in Chooser.Concat(places).Concat(Store))
            Sprites.DrawAhead(key, Transform.LossyScale.X * Coarseness);
    }

    static IEnumerable<string> AllOf(string prefix) => Sprites.Keys.Where(key => key.StartsWith(prefix));
}
