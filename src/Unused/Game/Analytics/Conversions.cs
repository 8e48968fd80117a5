using Harbinet.Analytics.Events;

namespace Zivazo.Analytics;

public static class TransactionCtxEtension
{
    public static long GetValue(this TransactionCtx transaction, string key) =>
        transaction._map.Find(entry => entry.key == key)?.value ?? 0;

    /// <summary>The entries as a context that was written down holds them.</summary>
    public sealed class TransactionMap
    {
        public List<Map> _map = [];

        public List<Map> Map => _map;
    }

    public sealed class Map
    {
        public string key = "";
        public long value;

        public string Key => key;
        public long Value => value;
    }

    public static long GetMonthlyPoints(this TransactionCtx transaction) => transaction.GetValue("monthlyPoints");
}

/// <summary>A kind of thing that players own for good.</summary>
public enum VirtualGoodType { None, Deck, FrontDeck, ChatPack, Theme }

public static class VirtualGoodExtensions
{
    public static string ToAnalyticsVirtualGood(this VirtualGoodType type) => type switch
    {
        VirtualGoodType.Deck => "deck_back",
        VirtualGoodType.FrontDeck => "deck_front",
        VirtualGoodType.ChatPack => "chat_pack",
        _ => "vgUnknown",
    };
}

/// <summary>Tells an outside service about the player.</summary>
public interface IUserPropertiesSend
{
    void Send(RuzuraDeze user);
}
