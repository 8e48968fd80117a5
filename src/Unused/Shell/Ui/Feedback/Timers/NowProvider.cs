using Harbinet.Foundation;

namespace Zivazo;

/// <summary>The game's clock as a service: always the one that counts now, so a corrected clock corrects everything.</summary>
public sealed class NowProvider : LazyScriptableService<INowProvider>
{
    protected override INowProvider CreateInstance() => new Clock();

    sealed class Clock : INowProvider
    {
        public DateTime LocalNow => ServiceLocator.NowProvider.LocalNow;

        public DateTime UtcNow => ServiceLocator.NowProvider.UtcNow;
    }
}
