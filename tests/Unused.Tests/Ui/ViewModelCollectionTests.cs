using Harbinet.Engine;
using Harbinet.MVVM;

namespace Harbinet.Tests.Ui;

public sealed class ViewModelCollectionTests : IDisposable
{
    sealed class Offer(string name) : SubViewModelData
    {
        public string Name => name;
    }

    sealed class OfferModel : SceneViewModelBehaviour
    {
        readonly StringData title = new();
        readonly ViewModelCollectionData parts = new();

        public StringData Title => title;
        public ViewModelCollectionData Parts => parts;

        public override void SetData(SubViewModelData genericData) => title.Value = ((Offer)genericData).Name;
    }

    public void Dispose() => World.Reset();

    [Theory]
    [InlineData(false, false, "a b c | a (b) (c) | x y z w")]
    [InlineData(false, true, "a b c | a (b) (c) | x y z w")]
    [InlineData(true, true, "c b a | (c) (b) a | w z y x")]
    public void CollectionHasAChildForEachRecord(bool reverse, bool destroy, string expected)
    {
        var model = Model("list");
        var holder = new SceneObject("holder", model.Transform);
        holder.AddComponent<ViewModelCollectionReceiver>(own =>
        {
            (own._viewModelId, own._fieldId) = ("list", "parts");
            (own.childTemplate, own.reverseSiblings, own.destroyUnused) =
                (static parent => Model("child", parent).SceneObject, reverse, destroy);
        });

        var shown = new List<string>();
        foreach (var names in (string[][])[["a", "b", "c"], ["a"], ["x", "y", "z", "w"]])
        {
            model.Parts.Value = [.. names.Select(name => new Offer(name))];
            shown.Add(string.Join(' ', holder.Transform.Children.Select(child =>
                child.SceneObject.ActiveSelf
                    ? child.GetComponent<OfferModel>()!.Title.Value
                    : $"({child.GetComponent<OfferModel>()!.Title.Value})")));
            World.Run(0.02);
        }

        Assert.Equal(expected, string.Join(" | ", shown));
        Assert.Equal(4, holder.Transform.ChildCount);
    }

    static OfferModel Model(string id, Transform? parent = null) =>
        new SceneObject(id, parent).AddComponent<OfferModel>(model => model._id = id);
}
