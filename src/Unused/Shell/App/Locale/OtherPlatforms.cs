namespace Harbinet.FoundationEngine.Platforms;

public sealed class EditorPlatform : IPlatform
{
    public Platform Value => Platform.Editor;
}

public sealed class AndroidPlatform : IPlatform
{
    public Platform Value => Platform.Android;
}

public sealed class IOSPlatform : IPlatform
{
    public Platform Value => Platform.iOS;
}

public sealed class WebPlatform : IPlatform
{
    public Platform Value => Platform.Web;
}

public sealed class WPPlatform : IPlatform
{
    public Platform Value => Platform.WP;
}
