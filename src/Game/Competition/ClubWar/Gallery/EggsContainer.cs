using System.Text.Json;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.ClubWars;

/// <summary>A basket of eggs. Which egg lies in which place is kept on the device.</summary>
public class EggsContainer : Component
{
    const string KeyStart = "Seasons.Easter19.EggsContainer.";

    static readonly JsonSerializerOptions Format = new() { IncludeFields = true };

    public string _containerId = "";
    public Image[] _eggSockets = [];
    public GenericSpriteConfig eggSpriteConfig = new();
    public int eggInitialize;

    /// <summary>May be more than there are places.</summary>
    protected int cachedEggContained;

    public int MaxEggSpot => _eggSockets.Length;

    string Key => KeyStart + _containerId;

    public void InitDebug() => Initialize(eggInitialize);

    public virtual void Initialize(int count)
    {
        cachedEggContained = count;
        var names = ReadNames();
        for (var i = 0; i < _eggSockets.Length; i++)
        {
            _eggSockets[i].SceneObject.SetActive(i < count);
            _eggSockets[i].Sprite = i >= count ? null : names.ElementAtOrDefault(i) is { Length: > 0 } name ? eggSpriteConfig[name] : RandomEgg();
        }

        SaveNames();
    }

    /// <summary>None when the basket is empty.</summary>
    public Image? GetOccupiedSpot() => PickOne(Array.FindAll(_eggSockets, static socket => socket.Sprite is not null));

    /// <summary>In a full basket any place will do.</summary>
    public Image? GetFreeEggSpot() => PickOne(Array.FindAll(_eggSockets, static socket => socket.Sprite is null)) ?? PickOne(_eggSockets);

    public void AddEgg(Image socket, Sprite egg)
    {
        socket.SceneObject.SetActive(true);
        socket.Sprite = egg;
    }

    /// <summary>A heap that is higher than the basket stays as high.</summary>
    public void RemoveEgg(Image socket)
    {
        if (cachedEggContained <= 0)
            return;
        var isHeaped = cachedEggContained > MaxEggSpot;
        socket.Sprite = isHeaped ? RandomEgg() : null;
        socket.SceneObject.SetActive(isHeaped);
        cachedEggContained--;
        SaveNames();
    }

    /// <summary>The egg is still in the air.</summary>
    public void SaveFutureEggData(Image socket, Sprite egg)
    {
        var (names, place) = (ReadNames(), Array.IndexOf(_eggSockets, socket));
        if (place < 0 || place >= names.Count)
            return;
        names[place] = egg.Name;
        Write(names);
    }

    public void AddFromEggData(int index, string name)
    {
        var names = ReadNames();
        names.Insert(index, name);
        Write(names);
    }

    public void RemoveFromEggData(int index)
    {
        var names = ReadNames();
        names.RemoveAt(index);
        Write(names);
    }

    public void ResetData() => Preferences.Delete(Key);

    static Image? PickOne(Image[] sockets) => sockets is [] ? null : sockets[Chance.Shared.Next(sockets.Length)];

    Sprite RandomEgg() => eggSpriteConfig.dataList[Chance.Shared.Next(eggSpriteConfig.dataList.Count)];

    List<string> ReadNames()
    {
        try
        {
            if (Preferences.GetString(Key) is { Length: > 0 } text && JsonSerializer.Deserialize<EggsDataSerializable>(text, Format)?.eggNames is { } names)
                return names;
        }
        catch (JsonException)
        {
            // Then the eggs are drawn anew.
        }

        return [.. _eggSockets.Select(static _ => "")];
    }

    void SaveNames() => Write([.. _eggSockets.Select(static socket => socket.Sprite?.Name ?? "")]);

    void Write(List<string> names) => Preferences.SetString(Key, JsonSerializer.Serialize(new EggsDataSerializable { eggNames = names }, Format));
}

sealed class EggsDataSerializable
{
    public List<string> eggNames = [];
}
