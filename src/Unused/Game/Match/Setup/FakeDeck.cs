using System.Text.Json;

namespace Zivazo;

/// <summary>A deck in a fixed order, written as a JSON array of card ids.</summary>
public sealed record FakeDeck(string description, string jsonCardList)
{
    /// <summary>Nothing when the text is no such array.</summary>
    public List<int>? IntCardList
    {
        get
        {
            try
            {
                return JsonSerializer.Deserialize<List<int>>(jsonCardList);
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }
}
