namespace Harbinet.Foundation.NullObjectExtensions;

/// <summary>Calling something on a value that may be absent. What the call throws reaches the caller.</summary>
public static class NullObjectExtension
{
    public static void Safe<T>(this T? input, Action<T> action) where T : class
    {
        if (input != null)
            action(input);
    }

    public static void Safe<T>(this T? input, Action<T> action) where T : struct
    {
        if (input.HasValue)
            action(input.Value);
    }

    public static R? Safe<T, R>(this T? input, Func<T, R> function, R? defaultValue = default) where T : class =>
        input != null ? function(input) : defaultValue;

    public static R? Safe<T, R>(this T? input, Func<T, R> function, R? defaultValue = default) where T : struct =>
        input.HasValue ? function(input.Value) : defaultValue;

    /// <summary><c>Safe</c> with a function, for where a lambda would fit an action as well.</summary>
    public static R? SafeF<T, R>(this T? input, Func<T, R> function, R? defaultValue = default) where T : class =>
        input.Safe(function, defaultValue);

    /// <inheritdoc cref="SafeF{T, R}(T, Func{T, R}, R)"/>
    public static R? SafeF<T, R>(this T? input, Func<T, R> function, R? defaultValue = default) where T : struct =>
        input.Safe(function, defaultValue);

    public static R? SafeN<T, R>(this T? input, Func<T, R> function) where T : class where R : struct =>
        input != null ? function(input) : null;

    public static R? SafeN<T, R>(this T? input, Func<T, R> function) where T : struct where R : struct =>
        input.HasValue ? function(input.Value) : null;
}
