using System.Text.Json;
using Harbinet.Multiplayer;

namespace Zivazo;

public static class PlayerExtension
{
    /// <summary>The first network on which the participant is known; the ids come as one JSON object, by network.</summary>
    public static SocialNetworkId? SocialNetworkId(this Participant participant)
    {
        if (participant["socialIds"]?.ToString() is not { Length: > 0 } json)
            return null;
        try
        {
            foreach (var (name, id) in JsonSerializer.Deserialize<Dictionary<string, string?>>(json) ?? [])
                if (!string.IsNullOrEmpty(id) && Enum.TryParse<SocialNetwork>(name, out var network) && Enum.IsDefined(network))
                    return new(network, id);
        }
        catch (JsonException error)
        {
            ExceptionHandler.HandleException(error);
        }

        return null;
    }
}
