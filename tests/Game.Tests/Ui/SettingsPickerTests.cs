using System.Numerics;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class SettingsPickerTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public void Dispose() => stage.Dispose();

    /// <summary>Six looks of 200; the last one isn't owned.</summary>
    SettingsScrollController Build(float room)
    {
        var container = SceneObject.Rect("container").RectTransform!;
        container.SetSize(new Vector2(room, 200));
        var content = SceneObject.Rect("content", container).RectTransform!;
        content.SetSize(new Vector2(1200, 200));
        var items = Enumerable.Range(0, 6).Select(i =>
        {
            var item = SceneObject.Rect($"item {i}");
            item.AddComponent<LayoutElement>().MinWidth = 200;
            item.AddComponent<Button>();
            return item.AddComponent<SettingsScrollItem>(it =>
                (it.itemID, it.highlight) = ($"look {i}", SceneObject.Rect("highlight", item.Transform, active: false)));
        }).ToList();
        items[5].ItemEnabled = false;
        var picker = container.SceneObject.AddComponent<SettingsScrollController>(it =>
        {
            (it.content, it.container, it.selectOnEnable, it.scrollItems) = (content, container, "look 2", items);
            it.scrollItemsObj = [.. items.Select(item => item.SceneObject)];
        });
        picker.SetListeners();
        stage.Run(0.1);
        return picker;
    }

    static string Chosen(SettingsScrollController picker) =>
        string.Join(' ', picker.scrollItems.Where(item => item.highlight!.ActiveSelf && item.Transform.LocalScale == item.selectedScale)
            .Select(item => item.itemID));

    [Fact]
    public void ChosenLookIsToldAndOneThatIsNotOwnedOpensTheStore()
    {
        using var visits = new Visits();
        var picker = Build(room: 2000);
        var told = new List<string>();
        picker.ItemSelected.AddListener(told.Add);
        Assert.Equal("look 2", Chosen(picker));
        picker.scrollItems[4].GetComponent<Button>()!.OnSubmit();
        Assert.Equal("look 4", Chosen(picker));
        picker.scrollItems[5].GetComponent<Button>()!.OnSubmit();
        Assert.Equal("look 4", Chosen(picker));
        Assert.Equal(["look 4"], told);
        Assert.Equal(["StoreV3Panel"], visits);

        picker.SceneObject.SetActive(false);
        picker.SceneObject.SetActive(true);
        Assert.Equal("look 4", Chosen(picker));
    }

    [Theory]
    [InlineData(1000, 0, 600)]
    [InlineData(2000, 0.5f, 0)]
    public void OnlyContentThatIsTooWideMovesToItsChoice(float room, float pivot, float x)
    {
        var picker = Build(room);
        Assert.Equal((pivot, x), (picker.content!.Pivot.X, picker.content.LocalPosition.X));
    }
}
