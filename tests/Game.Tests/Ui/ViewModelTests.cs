using Harbinet.Engine;
using Harbinet.MVVM;

namespace Harbinet.Tests.Ui;

public sealed class ViewModelTests : IDisposable
{
    sealed class Offer(string name) : SubViewModelData
    {
        public string Name => name;
    }

    sealed class OfferModel : SceneViewModelBehaviour
    {
        readonly StringData title = new();
        readonly BoolData isNamed = new();

        public StringData Title => title;

        public override void SetData(SubViewModelData genericData) => title.Value = ((Offer)genericData).Name;

        protected override void SetDependencies()
        {
            var shortest = 1;
            SetDataDependency(title, isNamed, value => value?.Length >= shortest);
        }
    }

    class Receiver<T> : BaseDataReceiver<T>
    {
        public List<T?> Received { get; } = [];

        public override void OnDataReceived(T? value) => Received.Add(value);
    }

    sealed class TextReceiver : Receiver<string>;

    sealed class FlagReceiver : Receiver<bool>;

    public void Dispose() => World.Reset();

    [Fact]
    public void ReceiverFollowsTheNearestModelWhileEnabled()
    {
        var outer = Model("offer");
        var inner = Model("offer", outer.Transform);
        var text = Follow<TextReceiver, string>(inner, "title");
        var wrongType = Follow<TextReceiver, string>(inner, "isNamed");
        var unknown = Follow<TextReceiver, string>(inner, "nothing");
        outer.Title.Value = "outer";
        inner.Title.Value = "inner";
        text.Enabled = false;
        inner.Title.Value = "unheard";
        text.Enabled = true;

        Assert.Equal([null, "inner", "unheard"], text.Received);
        Assert.Empty(wrongType.Received.Concat(unknown.Received));
    }

    [Fact]
    public void DependentValueFollowsOnceAfterEveryEnabling()
    {
        var model = Model("offer");
        var flag = Follow<FlagReceiver, bool>(model, "isNamed");
        model.Enabled = false;
        model.Title.Value = "while off";
        Assert.Equal([false], flag.Received);
        model.Enabled = true;
        model.Title.Value = "";
        Assert.Equal([false, true, false], flag.Received);
    }

    static OfferModel Model(string id, Transform? parent = null) =>
        new SceneObject(id, parent).AddComponent<OfferModel>(model => model._id = id);

    static TReceiver Follow<TReceiver, T>(OfferModel model, string field) where TReceiver : Receiver<T>, new() =>
        new SceneObject(field, model.Transform).AddComponent<TReceiver>(own => (own._viewModelId, own._fieldId) = ("offer", field));
}
