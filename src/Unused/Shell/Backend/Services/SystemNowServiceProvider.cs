using Harbinet.Foundation;

namespace Zivazo;

/// <summary>Offers the device's own clock.</summary>
public sealed class SystemNowServiceProvider : LazyScriptableService<INowProvider>
{
    protected override INowProvider CreateInstance() => new SystemNowProvider();
}
