using Harbinet.App;
using R3;

namespace Harbinet.Tests.App;

public sealed class GameEventTests
{
    [Fact]
    public void TheLastSubscriberRunsFirstAndMayRemoveTheOthers()
    {
        var channel = new GameEvent<int>();
        var heard = new List<string>();
        void Twice(int value) => heard.Add("twice");
        void Gone(int value) => heard.Add("gone");
        void Remover(int value)
        {
            heard.Add("remover");
            foreach (var callback in (Action<int>[])[Remover, Gone, Twice])
                channel.Unsubscribe(callback);
        }

        using var stream = channel.ToObservable().Subscribe(value => heard.Add($"stream {value}"));
        foreach (var callback in (Action<int>[])[Twice, Twice, Gone, Remover])
            channel.Subscribe(callback);

        channel.RaiseEvent(7);

        Assert.Equal(["remover", "twice", "stream 7"], heard);
    }
}
