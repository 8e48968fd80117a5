using Harbinet.Economy;

namespace Harbinet.Store;

// Goods as earlier versions of the store wrote them down.

public sealed class GamaSerinVirtualGoodData
{
    public string content = "", type = "", previewUrl = "", setsPreviewUrl = "";
}

public sealed class ChatPack
{
    public string[] chatPack = [];
}

public sealed class DeckPack
{
    public string bundleUrl = "", setsPreviewUrl = "";
}

public sealed class SerializationVirtualGood
{
    public string type = "", ID = "", name = "", description = "", previewUrl = "", setsPreviewUrl = "", content = "";
}

public sealed class SerializationIAPPack
{
    public string ID = "";
    public SerializationCurrency[] currencyValues = [];
    public SerializationVirtualGood[] virtualGoodValues = [];
    public SerializationCurrency currencyPrice = new();
    public int icon;
    public string offerOnID = "";
    public string offerUntil = $"{DateTime.MinValue:O}";
    public bool isPopular;
}

public sealed class IAPPackNotFoundException(string message) : Exception(message);

public sealed class InsufficientFundsException(string message) : Exception(message);

public sealed class LoadVirtualGoodsException(string message) : Exception(message);
