namespace Zivazo;

/// <summary>The game's clock as a service: always the one that counts now, so a corrected clock corrects everything.</summary>
public sealed class TimeProvider : LazyScriptableService<ITimeProvider>
{
    protected override ITimeProvider CreateInstance() => new Clock();

    sealed class Clock : ITimeProvider
    {
        public DateTime GetUtcNow() => ServiceLocator.NowProvider.UtcNow;
    }
}
