using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.FoundationEngine;
using Harbinet.FoundationEngine.StateMachine;

namespace Harbinet.Tests.App;

public sealed class DeveloperTests : IDisposable
{
    readonly HeadlessStage stage = new();

    public DeveloperTests() => Log.Echo = false;

    public void Dispose()
    {
        DevGUI.LogOnScreenEnabled = false;
        stage.Dispose();
    }

    [Fact]
    public void StatesChangeWithTheirObjects()
    {
        var heard = new List<string>();
        var (open, closed) = (State("open"), State("closed"));
        open.transitions = [new() { trigger = "shut", destination = closed }, new() { trigger = "stay", destination = open }];
        open.transitions[0].action.AddListener(() => heard.Add($"shut, open is {open.SceneObject.ActiveSelf}"));
        var machine = new SceneObject("door")
            .AddComponent<SceneStateMachineController>(own => (own.states, own.initialState) = ([open, closed], open));
        foreach (var trigger in (string[])["stay", "SHUT", "shut", "shut"])
            machine.Fire(trigger);

        Assert.Equal(["enter open", "exit open", "shut, open is False", "enter closed"], heard);
        Assert.Equal((false, true), (open.SceneObject.ActiveSelf, closed.SceneObject.ActiveSelf));

        SceneStateController State(string name)
        {
            var state = new SceneObject(name).AddComponent<SceneStateController>();
            state.onEnter.AddListener(() => heard.Add("enter " + name));
            state.onExit.AddListener(() => heard.Add("exit " + name));
            return state;
        }
    }

    [Fact]
    public void PanelIsGreyWhileWorkRunsAndTellsItsFailure()
    {
        var work = new PromiseResolutionSource();
        void Draw()
        {
            using (new DevGUI.EnabledScope())
                DevGUI.Button("Load", () => work.Promise);
            DevGUI.LogArea(new DevGUI.LogAreaParams(LogLevel.Warning, 2, showStackTraces: false));
        }

        DeveloperPanel.Drawing += Draw;
        try
        {
            Log.Warning("before");
            DevGUI.LogOnScreenEnabled = true;
            stage.Run(0.1);
            stage.Click("Load");
            stage.Run(0.1);
            Assert.True(DevGUI.Working);
            work.Reject(new IOException("no disk"));
            Assert.False(DevGUI.Working);
            Log.Warning("after");
            Log.Info("chatter");
            stage.Run(0.1);
            var lines = SceneManager.FindObject("Developer Panel")!.GetComponentsInChildren<IText>().Select(text => text.Text).ToList();
            Assert.Equal(3, lines.Count);
            Assert.Equal(("Load", "Warning: after"), (lines[0], lines[1]));
            Assert.StartsWith("Exception: System.IO.IOException: no disk", lines[2]);
        }
        finally
        {
            DeveloperPanel.Drawing -= Draw;
        }
    }
}
