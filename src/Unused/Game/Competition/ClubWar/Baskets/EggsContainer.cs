using Harbinet.Foundation;
using Harbinet.Scripts.SpriteRendererUI;

namespace Harbinet.ClubWars;

/// <summary>The pictures of one basket's eggs, an empty name for an empty place.</summary>
public sealed class EggsDataSerializable
{
    public List<string> eggNames = [];
}

/// <summary>
/// A basket with a place for each of its eggs. It can hold more than it shows. Which egg lies where is remembered on the device.
/// </summary>
public class EggsContainer : Component
{
    const string KeyPrefix = "Seasons.Easter19.EggsContainer.";

    public string _containerId = "";

    /// <summary>Some may be missing.</summary>
    public SpriteRendererUIAdapter?[] _eggSockets = [];

    public GenericSpriteConfig eggSpriteConfig = null!;
    public int cachedEggContained, eggInitialize;

    public int MaxEggSpot => _eggSockets.Length;

    string Key => KeyPrefix + _containerId;

    Sprite AnyEgg => eggSpriteConfig[Random.Shared.Next(eggSpriteConfig.dataList.Count)];

    public void InitDebug() => Initialize(eggInitialize);

    public void Initialize(int eggs)
    {
        cachedEggContained = eggs;
        var names = Read();
        for (var i = 0; i < MaxEggSpot; i++)
        {
            if (_eggSockets[i] is not { } socket)
                continue;
            socket.SceneObject.SetActive(i < eggs);
            socket.sprite = i >= eggs ? null : names.ElementAtOrDefault(i) is { Length: > 0 } name ? eggSpriteConfig[name] : AnyEgg;
        }
        StoreShown();
    }

    /// <summary>None when the basket is empty.</summary>
    public SpriteRendererUIAdapter? GetOccupiedSpot() => AnyOf(static socket => socket.sprite is not null);

    /// <summary>Any place at all when each has its egg.</summary>
    public SpriteRendererUIAdapter? GetFreeEggSpot() => AnyOf(static socket => socket.sprite is null) ?? AnyOf(static _ => true);

    /// <summary>Shows an egg that has landed.</summary>
    public void AddEgg(SpriteRendererUIAdapter socket, Sprite? egg)
    {
        socket.SceneObject.SetActive(true);
        socket.sprite = egg;
    }

    /// <summary>While eggs lie below those that show, another one appears in its place.</summary>
    public void RemoveEgg(SpriteRendererUIAdapter socket)
    {
        if (cachedEggContained <= 0)
            return;
        if (cachedEggContained > MaxEggSpot)
            socket.sprite = AnyEgg;
        else
        {
            socket.sprite = null;
            socket.SceneObject.SetActive(false);
        }
        cachedEggContained--;
        StoreShown();
    }

    /// <summary>Remembers an egg that is still on its way, should the game end before it lands.</summary>
    public void SaveFutureEggData(SpriteRendererUIAdapter socket, Sprite egg)
    {
        var names = Read();
        var index = Array.IndexOf(_eggSockets, socket);
        while (names.Count <= index)
            names.Add("");
        names[index] = egg.Name;
        Store(names);
    }

    public void AddFromEggData(int index, string name)
    {
        var names = Read();
        names.Insert(index, name);
        Store(names);
    }

    public void RemoveFromEggData(int index)
    {
        var names = Read();
        names.RemoveAt(index);
        Store(names);
    }

    public void ResetData() => Preferences.Delete(Key);

    SpriteRendererUIAdapter? AnyOf(Func<SpriteRendererUIAdapter, bool> fits)
    {
        var fitting = _eggSockets.OfType<SpriteRendererUIAdapter>().Where(fits).ToList();
        return fitting.Count == 0 ? null : fitting[Random.Shared.Next(fitting.Count)];
    }

    List<string> Read() =>
        (Preferences.HasKey(Key) ? JsonText.FromJson<EggsDataSerializable>(Preferences.GetString(Key))?.eggNames : null)
        ?? [.. _eggSockets.Select(static _ => "")];

    void StoreShown() => Store([.. _eggSockets.Select(static socket => socket?.sprite?.Name ?? "")]);

    void Store(List<string> names) => Preferences.SetString(Key, JsonText.ToJson(new EggsDataSerializable { eggNames = names }));
}
