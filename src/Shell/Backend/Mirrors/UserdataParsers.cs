using System.Globalization;

namespace Harbinet.Backend;

public interface IUserdataParser;

/// <summary>Reads a user datum's text. Any class of the game that implements this is found and used.</summary>
public interface IUserdataParser<out T> : IUserdataParser
{
    T parse(string text);
}

public static class UserdataParserRegistry
{
    static readonly IUserdataParser[] _userdataParsers = FindAll();

    public static IUserdataParser<T>? GetParser<T>()
    {
        foreach (var parser in _userdataParsers)
            if (parser is IUserdataParser<T> fitting)
                return fitting;
        return null;
    }

    static IUserdataParser[] FindAll()
    {
        IUserdataParser[] parsers = [.. GameTypes.All
            .Where(static type => type.IsAssignableTo(typeof(IUserdataParser)) && !type.IsAbstract && !type.ContainsGenericParameters)
            .Select(static type => type.GetConstructor([])?.Invoke([]))
            .OfType<IUserdataParser>()];
        Log.Info($"UserdataParserRegistry loaded with {parsers.Length} parsers");
        return parsers;
    }
}

public sealed class UserdataParserString : IUserdataParser<string>
{
    public string parse(string text) => text;
}

public sealed class UserdataParserLong : IUserdataParser<long>
{
    public long parse(string text) => long.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
}

public sealed class UserdataParserInt : IUserdataParser<int>
{
    public int parse(string text) => int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
}

public sealed class UserdataParserFloat : IUserdataParser<float>
{
    public float parse(string text) =>
        float.Parse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture);
}

public sealed class UserdataParserDouble : IUserdataParser<double>
{
    public double parse(string text) =>
        double.Parse(text, NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture);
}

public sealed class UserdataParserDateTime : IUserdataParser<DateTime>
{
    public DateTime parse(string text) => DateTime.Parse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind);
}

public sealed class UserdataParserBoolean : IUserdataParser<bool>
{
    public bool parse(string text) => bool.Parse(text);
}
