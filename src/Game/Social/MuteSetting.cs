using System.Text.Json;

namespace Zivazo;

/// <summary>Whose chat the player doesn't want to see; kept on the device.</summary>
public static class MuteSetting
{
    const string mutedListID = "GameSettingsMutedList";

    static readonly string muteID = Preferences.Everywhere("GameSettingMuteAll");

    /// <summary>The whole chat is muted.</summary>
    public static bool IsMute
    {
        get => Preferences.GetInt(muteID) > 0;
        set => Preferences.SetInt(muteID, value ? 1 : 0);
    }

    public static bool HasMutedPlayer(string playerId) => Read().Contains(playerId);

    public static void MutePlayer(string playerId)
    {
        var muted = Read();
        if (muted.Contains(playerId))
            return;
        muted.Add(playerId);
        Write(muted);
    }

    public static void RemoveMutePlayer(string playerId)
    {
        var muted = Read();
        if (muted.Remove(playerId))
            Write(muted);
    }

    static List<string> Read()
    {
        var text = Preferences.GetString(mutedListID);
        if (text.Length == 0)
            return [];
        try
        {
            return JsonSerializer.Deserialize<MutedListWrapper>(text)?.mutedList ?? [];
        }
        catch (JsonException error)
        {
            ExceptionHandler.HandleException(error);
            return [];
        }
    }

    static void Write(List<string> muted) => Preferences.SetString(mutedListID, JsonSerializer.Serialize(new MutedListWrapper(muted)));

    sealed record MutedListWrapper(List<string>? mutedList);
}
