using System.Numerics;
using Harbinet.Engine;

namespace Harbinet.Ui.Kit;

public static partial class Kit
{
    /// <summary>The bar along the lower edge of a screen: each tab is a toggle with a sign and a word, and one of them is open.</summary>
    /// <param name="opened">Gets the place of the tab that the player opens.</param>
    public static Element TabBar(int open, Action<int> opened, params (string Sign, string Text)[] tabs) => parent =>
    {
        var built = Picture("ui/bar").Named("Tabs")(parent);
        built.GetComponent<Image>()!.RaycastTarget = true;
        var group = built.AddComponent<ToggleGroup>();
        var row = WideRow(0)(built.Transform).Transform;
        for (var i = 0; i < tabs.Length; i++)
        {
            var place = i;
            var tab = Area().Named(tabs[i].Text)(row);
            tab.AddComponent<Image>(ground => ground.Color = Color.Clear);
            var off = TabFace(tabs[i], "ui/tab", 0, 86, Theme.Mist)(tab.Transform);
            var on = TabFace(tabs[i], "ui/tab-active", 26, 100, Color.White)(tab.Transform);
            tab.AddComponent<Toggle>(toggle =>
            {
                toggle.IsTabStop = true;
                toggle.SetIsOnWithoutNotify(place == open);
                toggle.Group = group;
                toggle.OnValueChanged.AddListener(isOn =>
                {
                    if (isOn)
                        opened(place);
                });
            });
            tab.AddComponent<TwoFaces>(faces => (faces.On, faces.Off) = (on, off));
        }

        return built;
    };

    static Element TabFace((string Sign, string Text) tab, string ground, float higher, float signSize, Color ink) =>
        Area(
            ground == "ui/tab" ? Area() : Picture(ground).Fill(8, 0, 8, -higher),
            Icon(tab.Sign, signSize, ground == "ui/tab" ? ink : Theme.Candle).At(new Vector2(0.5f, 1), 0, higher - 66),
            WhiteText(tab.Text, 30, FontWeight.Bold, color: ink).Bottom(40, 20, 8));
}

/// <summary>Gives the toggle on its object one look while it is on and another while it is off, however it got there.</summary>
sealed class TwoFaces : Component
{
    [NotCopied] Toggle? toggle;

    public SceneObject On { get; set; } = null!;

    public SceneObject Off { get; set; } = null!;

    protected override void OnEnable() => Show();

    protected override void OnLateUpdate() => Show();

    void Show()
    {
        toggle ??= GetComponent<Toggle>();
        if (toggle is null || On.ActiveSelf == toggle.IsOn)
            return;
        On.SetActive(toggle.IsOn);
        Off.SetActive(!toggle.IsOn);
    }
}
