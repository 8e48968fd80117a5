using Harbinet.FoundationEngine;

namespace Harbinet.Tests.App;

public sealed class PoolTests
{
    [Fact]
    public void IdleObjectsComeBackInOrder()
    {
        var made = 0;
        var log = new List<string>();
        using var pool = new ObjectPool<string>(() => $"{++made}", item => log.Add("+" + item), item => log.Add("-" + item));
        var (a, b) = (pool.Get(), pool.Get());
        pool.Release(a);
        pool.Release(b);
        Assert.Equal([a, b, "3"], [pool.Get(), pool.Get(), pool.Get()]);
        Assert.Equal("+1 +2 -1 -2 +1 +2 +3", string.Join(' ', log));
    }
}
