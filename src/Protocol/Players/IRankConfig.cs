namespace Zivazo;

/// <summary>A grade or a division.</summary>
public interface IRankConfig
{
    int ID { get; }
}
