using System.Globalization;

namespace Harbinet.Support;

/// <summary>The form for a server that the game doesn't know.</summary>
public sealed class DevSetEnvironment : Component
{
    public InputField environmentNameInputField = null!;
    public InputField ipAddressInputField = null!;

    public void AddEnvironment()
    {
        var connections = Services.Get<ISorvelConnectionDatabase>();
        var name = environmentNameInputField.Text.Trim();
        var address = ipAddressInputField.Text.Trim();
        if (name == "" || connections.SetNames.Contains(name))
        {
            Developers.Tell("Invalid Environment Name");
            return;
        }

        if (address == "")
        {
            Developers.Tell("Invalid IP Address");
            return;
        }

        try
        {
            connections.SetCustomParameters(name, ParametersOf(address));
        }
        catch (Exception error)
        {
            Log.Warning($"The server {address} can't be used: {error.Message}");
            Developers.Tell("Invalid Parameters");
            return;
        }

        AppRestart.Now();
    }

    /// <summary>Without a port, the servers' usual one.</summary>
    static SorvelConnectionParameters ParametersOf(string address) =>
        address.Split(':') is [var host, var port]
            ? new(host: host, port: ushort.Parse(port, CultureInfo.InvariantCulture))
            : new(host: address);
}

/// <summary>Names the server that the game plays on.</summary>
public sealed class BackendDebugInterface : Component
{
    public TextLabel backendText = null!;

    protected override void OnEnable() => backendText.Text = $"Server: {Services.Get<ISorvelConnectionDatabase>().CurrentSetName}";
}

/// <summary>Chooses between the content packs for players and those in the making.</summary>
public sealed class BundlesSelectorUI : Component
{
    static readonly string Key = Preferences.Everywhere("bundles_is_dev");
    static readonly Color Chosen = new(1, 0, 0), Other = new(0, 0, 1);

    public Image dev = null!;
    public Image prod = null!;

    public void SetButtons()
    {
        var isDev = Preferences.GetInt(Key) == 1;
        (dev.Color, prod.Color) = isDev ? (Chosen, Other) : (Other, Chosen);
    }

    public void SetBundle(int choice)
    {
        if (choice is 0 or 1)
            Preferences.SetInt(Key, choice);
        SetButtons();
    }

    protected override void OnEnable()
    {
        if (Developers.IsOne)
            SetButtons();
        else
            Destroy(SceneObject);
    }
}

/// <summary>Shows or hides the environment's line of the debug overlay.</summary>
public sealed class WinEasy : Component
{
    public Toggle toggle = null!;

    DebugInterface? _debugInterface;

    public static bool PreviewBuild => Developers.IsPreviewBuild;

    public void SetDebugInterface(bool isOn)
    {
        if (!PreviewBuild)
            Developers.Tell("Can't enable this option in LIVE mode");
        else if (_debugInterface.OrNull() is { } overlay)
            overlay.Display.SetActive(isOn);
    }

    protected override void OnStart()
    {
        _debugInterface = DebugInterface.Instance;
        if (_debugInterface is { } overlay)
            toggle.IsOn = overlay.Display.ActiveSelf;
        toggle.Interactable = PreviewBuild;
    }
}
