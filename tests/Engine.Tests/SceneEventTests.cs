namespace Harbinet.Tests;

public sealed class SceneEventTests
{
    [Fact]
    public void ListenersMayComeAndGoWhileItRings()
    {
        var heard = new List<string>();
        var bell = new SceneEvent<int>();
        bell.AddListener(Once);
        bell.AddListener(Always);
        bell.Invoke(1);
        bell.Invoke(2);
        Assert.Equal(["once 1", "always 1", "always 2", "late 2"], heard);

        bell.AddListener(Always);
        bell.RemoveListener(Always);
        bell.RemoveListener(Once);
        heard.Clear();
        bell.Invoke(3);
        Assert.Equal(["always 3", "late 3"], heard);

        void Once(int value)
        {
            heard.Add($"once {value}");
            bell.RemoveListener(Once);
            bell.AddListener(Late);
        }

        void Always(int value) => heard.Add($"always {value}");

        void Late(int value) => heard.Add($"late {value}");
    }
}
