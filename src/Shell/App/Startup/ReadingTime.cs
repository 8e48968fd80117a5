using System.Collections;

namespace Harbinet.App;

/// <summary>The time-outs of the start stand still for as long as the player reads or types something that lies over it.</summary>
public sealed class ReadingTime
{
    int readers;

    /// <summary>Stops the time-outs until what it returns is disposed.</summary>
    public IDisposable Begin()
    {
        readers++;
        return new Reading(this);
    }

    /// <summary>A routine that ends after so many seconds of waiting for the game, or when it is over earlier.</summary>
    public IEnumerator Wait(double seconds, Func<bool>? isOver = null) => Wait(Time.Now, seconds, isOver);

    IEnumerator Wait(double before, double seconds, Func<bool>? isOver)
    {
        const double rounding = 1e-6;
        for (; seconds > rounding && isOver?.Invoke() != true; before = Time.Now)
        {
            yield return null;
            if (readers == 0)
                seconds -= Time.Now - before;
        }
    }

    sealed class Reading(ReadingTime time) : IDisposable
    {
        bool isOver;

        public void Dispose()
        {
            if (!isOver)
                time.readers--;
            isOver = true;
        }
    }
}
