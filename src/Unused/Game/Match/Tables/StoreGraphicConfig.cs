namespace Zivazo;

public sealed class StoreGraphicConfig
{
    public Sprite[] coinsPackIcons = [], tokensPackIcons = [];
}
