using Harbinet.Foundation;

namespace Harbinet.LuckyWheel;

public struct LuckyWheelLayerGraphics
{
    /// <summary>The slices take the two by turns.</summary>
    public Sprite sliceVariantA, sliceVariantB;

    /// <summary>Over a slice that was won.</summary>
    public Sprite sliceSelected;
}

/// <summary>How the wheel looks.</summary>
public sealed class LuckyWheelAssetBundle : BaseBundleConfig
{
    public SceneTemplate freeSpinPurchaseButtonTemplate = null!;

    /// <summary>The buttons that sell spins, the fewest spins first.</summary>
    public SceneTemplate[] spinPurchaseButtonTemplates = [];

    public LuckyWheelLayerGraphics freeLayerGraphics, jackpotLayerGraphics;

    /// <summary>The lowest layer first.</summary>
    public LuckyWheelLayerGraphics[] normalLayerGraphics = [];

    public SceneTemplate FreeSpinPurchaseButtonTemplate => freeSpinPurchaseButtonTemplate;
    public SceneTemplate[] SpinPurchaseButtonTemplates => spinPurchaseButtonTemplates;
    public LuckyWheelLayerGraphics FreeLayerGraphics => freeLayerGraphics;
    public LuckyWheelLayerGraphics JackpotLayerGraphics => jackpotLayerGraphics;
    public LuckyWheelLayerGraphics[] NormalLayerGraphics => normalLayerGraphics;

    public (Sprite Slice, Sprite Selected) GetSliceGraphicAssets(LuckyWheelSlice slice, bool hasFreeLayer)
    {
        var layer = slice.LayerType switch
        {
            LuckyWheelLayerType.Jackpot => jackpotLayerGraphics,
            LuckyWheelLayerType.Free => freeLayerGraphics,
            _ => normalLayerGraphics.Nearest(slice.LayerIndex - (hasFreeLayer ? 1 : 0)),
        };
        return (slice.SliceIndex % 2 == 0 ? layer.sliceVariantA : layer.sliceVariantB, layer.sliceSelected);
    }
}

public sealed class LuckyWheelBundleDownloader : BaseBundleDownloader<LuckyWheelAssetBundle>
{
    public override string BundleAssetName => "lucky_wheel_bundle_config";
}
