using System.Globalization;

namespace Harbinet.App;

public interface IAppDetails
{
    string BundleId { get; }
    string Version { get; }
}

public sealed class AppDetails : IAppDetails
{
    public string BundleId => Application.Identifier;
    public string Version => Application.Version;
}

/// <summary>The device as the server and analytics get to know it.</summary>
public interface IDeviceDetails
{
    string DeviceId { get; }
    string Platform { get; }
    string Model { get; }
    string Resolution { get; }
    string AspectRatio { get; }
    string Orientation { get; }
}

public sealed class DeviceDetails : IDeviceDetails
{
    public string DeviceId => Application.DeviceId;
    public string Platform => HBApplication.Platform.ToString();
    public string Model => Application.DeviceModel;
    public string Resolution => $"height: {LongSide}, width: {ShortSide}";
    public string AspectRatio => (LongSide / (float)ShortSide).ToString("0.00", CultureInfo.InvariantCulture);
    public string Orientation => Screen.Width > Screen.Height ? "LandscapeLeft" : "Portrait";

    static int LongSide => Math.Max(Screen.Width, Screen.Height);
    static int ShortSide => Math.Min(Screen.Width, Screen.Height);
}
