using Harbinet.MVVM;

namespace Zivazo.StoreV2;

/// <summary>Picks one record of the list that it receives.</summary>
public sealed class StoreElementFirstOrDefaultAdapter : BaseDataReceiver<List<SubViewModelData>>
{
    List<SubViewModelData> list = [];

    public int ElementNumber { get; set; }

    public SubViewModelData? Element => list.ElementAtOrDefault(ElementNumber);

    /// <summary>A list that is too short leaves the former one in place.</summary>
    public override void OnDataReceived(List<SubViewModelData>? value) => list = value?.Count > ElementNumber ? value : list;
}

/// <summary>Tells the adapter on its object which record to pick, counted from 1.</summary>
public sealed class StoreOfferDynamicIndexAdapter : BaseDataReceiver<int>
{
    public override void OnDataReceived(int value) => GetComponent<StoreElementFirstOrDefaultAdapter>()!.ElementNumber = value - 1;
}

/// <summary>Which icon stands for which offer.</summary>
public sealed class OfferShortcodesConfig
{
    public List<Entry> entries = [];

    public sealed record Entry(string shortcode, string iconCode, Sprite? sprite);
}

/// <summary>Which element of a list has come into view.</summary>
public sealed class VisibleScrollElementChangeEvent : SceneEvent<int>;

public sealed class ActivableObjectID(string name) : SubViewModelData
{
    public readonly string objectName = name;
}

/// <summary>Shows its children while the list that it receives names its object.</summary>
public sealed class StoreActivableObject : BaseDataReceiver<List<SubViewModelData>>
{
    public override void OnDataReceived(List<SubViewModelData>? value)
    {
        if (value is null)
            return;
        var isNamed = value.OfType<ActivableObjectID>().Any(wanted => wanted.objectName == Name);
        foreach (var child in Transform.Children)
            child.SceneObject.SetActive(isNamed);
    }
}

/// <summary>The phrases of a chat pack, by their names.</summary>
public sealed class ChatPackPreviewUIScroll : AdaptiveScrollView<string>
{
    public override void SetItem(Transform view, string item) =>
        view.SceneObject.Find("Chat Pack Preview Text")!.GetComponent<TextLabel>()!.Text = item.GetLocalization();
}

/// <summary>A tab that leads to a section, with a count on it.</summary>
public sealed class StoreShortcut : Component
{
    public SceneObject selectedOverlay = null!;
    public TextLabel titleText = null!;
    public SceneObject? counterObject;
    public TextLabel? counterValueText;
    public Color unselectedColor = Color.White, selectedColor = Theme.OnSun;
    public int unselectedFontSize = 26, selectedFontSize = 30;

    public bool Selected
    {
        get;
        set
        {
            field = value;
            selectedOverlay.SetActive(value);
            (titleText.Color, titleText.MaxSize) = value ? (selectedColor, selectedFontSize) : (unselectedColor, unselectedFontSize);
        }
    }

    public void SetCounter(int count)
    {
        counterValueText?.Text = $"{count}";
        counterObject?.SetActive(count > 0);
    }
}

/// <summary>A button that opens a web page, whose address may differ by language. Without one it is absent.</summary>
public sealed class StoreChestLink : Component
{
    public string localizedUrlKey = "";
    public string url = "";

    protected override void OnStart()
    {
        var address = localizedUrlKey == "" ? url : localizedUrlKey.GetLocalization();
        SceneObject.SetActive(address != "");
        GetComponent<Button>()!.OnClick.RemoveAllListeners();
        GetComponent<Button>()!.OnClick.AddListener(() => Application.OpenUrl(address));
    }
}

/// <summary>Scales an effect with the size of its rectangle.</summary>
public sealed class ParticleSystemResizer : Component
{
    public Transform particleTransform = null!;
    public AnimationCurve scaleByWidth = new();
    public bool byWidth;

    // A size that it got before it woke up is no news to it.
    protected override void OnEnable() => OnRectChanged();

    protected override void OnRectChanged() =>
        particleTransform.LocalScale = new Vector3(scaleByWidth.Evaluate(byWidth ? RectTransform.Width : RectTransform.Height));
}

public sealed class StoreErrorPopupUI : Component
{
    public TextLabel errorDescText = null!;

    public void SetErrorText(string message) => errorDescText.Text = message;

    public void QuitApplication() => Application.Quit();
}
