using Harbinet.MVVM;

namespace Harbinet.Tests;

public class BindingTests
{
    [Fact]
    public void LinkedSettersFollowFromTheStart()
    {
        var seen = new List<int>();
        var score = new DataBehaviour.IntData();
        var text = new DataBehaviour.StringData();
        score.Link(seen.Add);
        score.Link(seen.Add);
        score.SetDataDependency(text, value => $"{value} points");

        score.Value = 0;
        Assert.Null(text.Value);
        score.Value = 5;
        score.UnLink(seen.Add);
        score.Value = 6;
        Assert.Equal([0, 0, 5, 5, 6], seen);
        Assert.Equal("6 points", text);

        score.UnLink(null);
        score.Value = 7;
        Assert.Equal(5, seen.Count);
        Assert.Equal("6 points", text);
    }

    [Fact]
    public void FirstWriteTellsEvenWithoutAChange()
    {
        var seen = new List<int>();
        var data = new IntData();
        data.baseEvent += seen.Add;
        data.Value = 0;
        data.Value = 0;
        data.Value = 3;
        Assert.Equal([0, 3], seen);
        Assert.Equal("Base data type System.Int32 value 3 subscribers 1", data.ToString());
    }

    [Fact]
    public void CollectionTellsOfEveryChangeButClearing()
    {
        var counts = new List<int>();
        var cells = new ViewModelCollectionData();
        cells.baseEvent += list => counts.Add(list!.Count);

        Assert.Throws<ArgumentOutOfRangeException>(() => cells[0] = new SubViewModelData());
        cells.Add(new SubViewModelData());
        cells[0] = new SubViewModelData();
        cells.Remove(new SubViewModelData());
        Assert.Equal([0, 1, 1, 1], counts);

        cells.Clear();
        Assert.Equal(4, counts.Count);
        Assert.Equal(0, cells.Count);
    }

    [Fact]
    public void SceneDataCarriesAnObjectByTypeAndJson()
    {
        var editor = new JsonEditor { type = typeof(Context).FullName, json = """{"table":"berlin","Stake":500}""" };
        Assert.True(editor.HasData());
        Assert.Equal(("berlin", 500), (editor.GetData<IContext>().Table, editor.GetData<Context>().Stake));
        Assert.Throws<InvalidCastException>(() => editor.GetData<string>());
        Assert.False(new JsonEditor { type = "x" }.HasData());
    }

    interface IContext
    {
        string Table { get; }
    }

    sealed class Context : IContext
    {
        public string table = "";
        public int Stake { get; set; }
        string IContext.Table => table;
    }
}
