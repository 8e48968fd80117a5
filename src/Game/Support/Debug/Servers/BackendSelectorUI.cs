namespace Harbinet.Support;

/// <summary>Chooses the server for the next start. There the device is a new player, or the one that it was there before.</summary>
public sealed class BackendSelectorUI : Component
{
    public DropDown dropdown = null!;

    static ISorvelConnectionDatabase Connections => Services.Get<ISorvelConnectionDatabase>();

    public void SetDropdown() =>
        dropdown.SetOptions(Connections.SetNames, Math.Max(0, Connections.SetNames.ToList().IndexOf(Connections.CurrentSetName)));

    public void DropdownChanged(int option)
    {
        DeviceMemory.Wipe();
        Connections.CurrentSetName = dropdown.Options[option];
    }

    public void Quit() => Application.Quit();

    protected override void OnEnable()
    {
        if (!Developers.IsOne)
        {
            Destroy(SceneObject);
            return;
        }

        dropdown.ValueChanged += DropdownChanged;
        SetDropdown();
    }

    protected override void OnDisable() => dropdown.ValueChanged -= DropdownChanged;
}

/// <summary>What the device has kept in its preferences: logins, settings, what was seen.</summary>
static class DeviceMemory
{
    static readonly string PacksKey = Preferences.Everywhere("bundles_is_dev");

    /// <summary>
    /// Forgets it all but the choice of content packs and the servers. The secret that opens the account is a file, and stays.
    /// </summary>
    public static void Wipe()
    {
        var packs = Preferences.GetInt(PacksKey);
        var sets = SorvelConnectionDatabase.Stored;
        Preferences.DeleteAll();
        Preferences.SetInt(PacksKey, packs);
        SorvelConnectionDatabase.Stored = sets;
    }
}
