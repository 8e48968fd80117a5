namespace Harbinet.Tests;

public sealed class SceneEventTests : IDisposable
{
    static readonly List<string> Heard = [];

    public SceneEventTests()
    {
        World.Reset();
        Heard.Clear();
    }

    public void Dispose() => World.Reset();

    sealed class Bell : Component
    {
        public SceneEvent<int> Rung { get; set; } = new();
    }

    sealed class Listener : Component
    {
        public Bell? Bell;
        public bool Subscribes;
        protected override void OnEnable()
        {
            if (Subscribes)
                Bell!.Rung.AddListener(Hear);
        }

        protected override void OnDisable() => Bell?.Rung.RemoveListener(Hear);
        public void Hear(int value) => Heard.Add($"{Name} {value}");
    }

    [Fact]
    public void ACopyRingsForItsOwnPartsOnlyAndOnce()
    {
        var outside = new SceneObject("outside").AddComponent<Listener>();
        var source = new SceneObject("source");
        var bell = source.AddComponent<Bell>();
        var child = new SceneObject("child", source.Transform);
        var listener = child.AddComponent<Listener>(own => (own.Bell, own.Subscribes) = (bell, true));
        Action<int> given = listener.Hear;
        bell.Rung.AddListener(value => given(value + 1));
        bell.Rung.AddListener(outside.Hear);

        var copy = source.Copy();
        copy.Transform.GetChild(0).SceneObject.Name = "copied child";
        copy.GetComponent<Bell>()!.Rung.Invoke(5);
        Assert.Equal(["copied child 5", "copied child 6", "outside 5"], Heard);

        Heard.Clear();
        copy.Transform.GetChild(0).SceneObject.SetActive(false);
        copy.GetComponent<Bell>()!.Rung.Invoke(7);
        bell.Rung.Invoke(1);
        Assert.Equal(["copied child 8", "outside 7", "child 1", "child 2", "outside 1"], Heard);
    }
}
