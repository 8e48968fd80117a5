using Harbinet.Foundation.Async;

namespace Harbinet.FoundationEngine;

/// <summary>
/// Buttons, labels and the log for developers, called from <see cref="DeveloperPanel.Drawing"/>. While work that a button
/// has started is under way, everything that asks <see cref="Enabled"/> is greyed out.
/// </summary>
public static partial class DevGUI
{
    /// <summary>Work that a button has started is under way.</summary>
    public static bool Working { get; private set; }

    public static bool Enabled { set => DeveloperPanel.Enabled = value && !Working; }

    public static void Button(string label, Action action)
    {
        if (!DeveloperPanel.Button(label))
            return;
        Log.Info($"==> {label} Begin");
        action();
        Log.Info($"<== {label} End");
    }

    public static void Button(string label, Func<Promise> function) => Button<Foundation.Unit>(label, function);

    public static void Button<T>(string label, Func<Promise<T>> function)
    {
        if (!DeveloperPanel.Button(label))
            return;
        Log.Info($"==> {label} Starting");
        Working = true;
        // Within a promise, so that work which fails at once doesn't leave the panel grey.
        Promise.Validate(() => { }).Then(function)
            .Then(_ => Log.Info($"<== {label} Finished"))
            .Catch(error => Log.Exception(error))
            .Finally(() => Working = false);
        Log.Info($"=== {label} Started");
    }

    public static void Label(string format, params object?[] args) => DeveloperPanel.Label(string.Format(format, args));

    /// <summary>Sets whether controls can be used until it is disposed.</summary>
    public sealed class EnabledScope : IDisposable
    {
        readonly bool wasEnabled = DeveloperPanel.Enabled;

        /// <param name="enabled">Without a value, as long as no work is under way.</param>
        public EnabledScope(bool? enabled = null) => DeveloperPanel.Enabled = enabled ?? !Working;

        public void Dispose() => DeveloperPanel.Enabled = wasEnabled;
    }
}
