namespace Harbinet.App;

/// <summary>A date that is stored as one number: its file time.</summary>
public struct JsonDateTime
{
    public long value;

    public static implicit operator DateTime(JsonDateTime date) => DateTime.FromFileTimeUtc(date.value);

    public static implicit operator JsonDateTime(DateTime date) => new() { value = date.ToFileTimeUtc() };
}
