namespace Zivazo;

/// <summary>A date as configurations write it.</summary>
public struct SerializedDateTime
{
    public string? date;

    public static implicit operator DateTime(SerializedDateTime value) => value.date.ToDateTime();
}
