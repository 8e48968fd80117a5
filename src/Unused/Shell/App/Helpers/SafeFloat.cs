using System.Globalization;

namespace Harbinet.App;

/// <summary>A number among the user data that reads the same in every culture.</summary>
public sealed record SafeFloat(float value);

public sealed class UserdataParserSafeFloat : IUserdataParser<SafeFloat>
{
    public SafeFloat parse(string text) =>
        new(float.Parse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture));
}
