namespace Harbinet.Foundation.Async;

/// <summary>A value that can be waited for to become another.</summary>
public class Waitable<T> where T : notnull
{
    readonly Dictionary<T, PromiseResolutionSource> resolutions = [];
    T m_value;

    public Waitable(T value, IEqualityComparer<T>? equalityComparer = null)
    {
        m_value = value;
        EqualityComparer = equalityComparer ?? EqualityComparer<T>.Default;
        Resolution(value).Fulfill();
    }

    /// <summary>Decides whether a written value is a change.</summary>
    public IEqualityComparer<T> EqualityComparer { get; }

    public T Value
    {
        get => m_value;
        set
        {
            if (EqualityComparer.Equals(value, m_value))
                return;
            resolutions.Remove(m_value);
            m_value = value;
            Resolution(value).Fulfill();
        }
    }

    /// <summary>Done at once for the current value, otherwise when the value gets there.</summary>
    public Promise WaitFor(T value) => Resolution(value).Promise;

    PromiseResolutionSource Resolution(T value)
    {
        if (!resolutions.TryGetValue(value, out var resolution))
            resolutions[value] = resolution = new PromiseResolutionSource();
        return resolution;
    }
}

/// <summary>Releases everyone who waits, each time it is triggered.</summary>
public class WaitableTrigger
{
    PromiseResolutionSource trigger = new();

    public Promise Wait => trigger.Promise;

    public void Trigger()
    {
        // Replaced first: whoever waits again from within a released block waits for the next trigger.
        var released = trigger;
        trigger = new PromiseResolutionSource();
        released.Fulfill();
    }
}
