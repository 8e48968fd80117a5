namespace Zivazo;

/// <summary>
/// What every screen counts on: the game's texts and sounds, the orientation, the loading overlay and the toasts. They come
/// with the first screen, whichever that is, and stay while others come and go. After a restart the next screen brings
/// new ones.
/// </summary>
public static class SharedParts
{
    /// <summary>The sorting layer above all others.</summary>
    public const string TopLayer = "Overall";

    /// <summary>The sorting layer of the popup scenes. What lies below it is blurred behind them.</summary>
    public const string PopupLayer = "Popup";

    /// <summary>
    /// Back to front. Whatever is lifted for a tutorial or a gift goes to one of these; orders count within a layer only.
    /// </summary>
    static readonly string[] SortingLayers = [SortingLayer.Default, "Panel", PopupLayer, "Challenge_Env_1", "Toast", TopLayer];

    // Above every screen and popup; toasts also tell why the overlay went.
    public const int BannerOrder = 8900;
    const int OverlayOrder = 9000;
    public const int ClipOrder = 9050;
    const int ToastOrder = 9100;

    static SceneObject? services;

    /// <summary>The tables of the game's own texts.</summary>
    public static PhraseLocalization Localization
    {
        get
        {
            Ensure();
            return services!.GetComponent<PhraseLocalization>()!;
        }
    }

    public static void Ensure()
    {
        if (services.IsPresent())
            return;
        SortingLayer.Names = SortingLayers;
        ServiceLocator.Features.TextIcons.Register();
        // A doubled jackpot stands on paper, so its gold is a dark one.
        TextGradients.Register("GoldenNameChooseTable", new(Color.Hex("F08A12"), Color.Hex("C2410C")));
        services = new SceneObject("Services");
        DontDestroyOnLoadManager.DontDestroyOnLoad(services);
        services.AddComponent<PhraseLocalization>(static localization => LanguageTables.Fill(localization));
        // A language without tables leaves the default one.
        PhraseLocalization.CurrentLanguage = Application.Language.ToString();

        services.AddComponent<OrientationManager>();
        services.AddComponent<FXController>();
        services.AddComponent<MusicController>();
        Layer("Loading overlay", OverlayOrder, LoadingLook.Overlay());
        Layer("Toast layer", ToastOrder, ToastLook.Toast());
    }

    /// <summary>A canvas over all screens that stays until the restart.</summary>
    public static SceneObject Layer(string name, int order, Element content)
    {
        var layer = ScreenScene.BuildCanvas(name, order, content);
        layer.GetComponent<Canvas>()!.SortingLayerName = TopLayer;
        DontDestroyOnLoadManager.DontDestroyOnLoad(layer);
        return layer;
    }
}
