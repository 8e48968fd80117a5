/*
 * Plays the game's bug reporter against the server: create a task, put it in a section, attach
 * files, then read the result through the `bugs` and `bug` commands. `Create`, `Attach` and `Post`
 * build the requests, and `Send` signs them in and runs the server until the reply is there.
 * Attachments and sections need the id that `Create` returns. The constructor makes `developer` an
 * admin, while `other` starts without that right.
 */
using System.Text;
using Harbinet.Support.BugReport;

namespace Harbinet.Tests.Support;

public sealed class BugTrackerTests : IDisposable
{
    const string Task =
        """{"data":{"name":"Crash \u001b[2J","projects":["1200000000000001"],"html_notes":"<body><b>Steps</b>\n1 &lt; 2 """
        + """<a href='x?from:%272027-03-10T08:50:00.000Z%27,to:%272027-03-10T09:10:00.000Z%27'>log</a></body>","custom_fields":"""
        + """{"1200000000000102":"1200000000000221"}}}""";

    readonly LocalServer server = new();
    readonly Robot developer, other;

    public BugTrackerTests()
    {
        (developer, other) = (server.NewRobot(), server.NewRobot());
        server.Command("admin", developer.Id, "on");
    }

    public void Dispose()
    {
        Assert.Empty(server.Errors);
        server.Dispose();
    }

    [Fact]
    public void ARepeatedReportArrivesOnce()
    {
        var id = Create(Task);
        Assert.Equal(id, Create(Task));
        Assert.Equal(200, Post(developer, string.Format(BugAddress.AddToSection, AsanaParams.Section().options["other"]),
            $"{{\"data\":{{\"task\":\"{id}\"}}}}").Status);
        Assert.Equal(200, Attach(developer, id, "../../evil\e.txt", "hello").Status);
        // The same name and content again counts as one file, which `(1 files)` confirms.
        Assert.Equal(200, Attach(developer, id, "../../evil\e.txt", "hello").Status);
        var listed = server.Command("bugs");
        Assert.Contains("Crash [2J", listed);
        Assert.Contains("(1 files)", listed);

        var shown = server.Command("bug", id);
        Assert.Contains("Severity: 3", shown);
        Assert.Contains("1 < 2", shown);
        Assert.Contains("The server's log from 2027-03-10 08:50", shown);
        // The line's first word is the file's path on the server's disk, so the content can be
        // compared there.
        var file = shown.Split('\n').Single(line => line.Contains("evil")).Split(' ')[0];
        Assert.Equal("hello", File.ReadAllText(file));
        server.Command("bug", id, "--delete");
        // The file is looked for only after the server has run on for a while.
        server.RunFor(TimeSpan.FromSeconds(2));
        Assert.False(File.Exists(file));
        Assert.Equal("No bug has been reported.", server.Command("bugs"));
    }

    [Fact]
    public void WhatCanNeverSucceedIsRefusedForGoodAndNobodyElseReports()
    {
        var id = Create(Task);
        server.Command("admin", other.Id, "on");
        // `other` is an admin by now, so its two entries fail because the report belongs to
        // `developer`, not for want of rights.
        string[] refused =
        [
            .. new[] { "{", "[]", "{}", """{"data":{"name":"x","projects":["1"],"html_notes":""}}""" }.Select(body =>
                $"{Post(developer, BugAddress.Tasks, body).Status}"),
            $"{Post(developer, BugAddress.Pages, "{}").Status}", $"{Attach(developer, "99", "a", "b").Status}",
            $"{Attach(other, id, "a", "b").Status}",
            $"{Post(developer, string.Format(BugAddress.Attachments, id), "no form").Status}",
            $"{Post(other, string.Format(BugAddress.AddToSection, AsanaParams.Section().options["other"]), $"{{\"data\":{{\"task\":\"{id}\"}}}}").Status}",
        ];
        Assert.Equal(Enumerable.Repeat("400", refused.Length), refused);
        // The contents differ, so none counts as a repeat: files 0 to 6 are taken and the eighth,
        // number 7, is refused.
        for (var file = 0; file < 8; file++)
            Assert.Equal(file < 7 ? 200 : 400, Attach(developer, id, "a", $"{file}").Status);

        server.Command("admin", other.Id, "off");
        // The right is judged before the content: the same `{}` to `Pages` gave an admin 400.
        Assert.Equal((403, 403, 403),
            (Post(other, BugAddress.Tasks, Task).Status, Post(other, BugAddress.Pages, "{}").Status, Attach(other, id, "a", "b").Status));
        server.Settings.uploadMegabytes = 0;
        // The changed text makes a new report. The old text would lead back to the one that is
        // already full, giving 400 instead of 507.
        Assert.Equal(507, Attach(developer, Create(Task.Replace("Steps", "More")), "a", "b").Status);
    }

    string Create(string task) => RecordJson.Read<AsanaCreateTaskResponse>(Post(developer, BugAddress.Tasks, task).Text).data.gid;

    /// <summary>
    /// The name goes between the quotes as it is, so a quote or line break in it would break the
    /// form.
    /// </summary>
    WebReply Attach(Robot sender, string task, string name, string text) =>
        Send(sender, new WebCall("POST", string.Format(BugAddress.Attachments, task),
            Encoding.UTF8.GetBytes($"--b\r\nContent-Disposition: form-data; name=\"file\"; filename=\"{name}\"\r\nContent-Type: text/plain\r\n\r\n{text}\r\n--b--\r\n"))
            .With("Content-Type", "multipart/form-data; boundary=\"b\""));

    WebReply Post(Robot sender, string address, string json) => Send(sender, WebCall.Post(address, json));

    WebReply Send(Robot sender, WebCall call)
    {
        // The request completes while the server is being run, so `Result` is read only after
        // `RunUntil`; before that it would block.
        var asking = sender.Line.Request(call.With("Authorization", "Bearer " + sender.Session!.token));
        server.RunUntil(() => asking.IsCompleted, step: TimeSpan.FromMilliseconds(1));
        return asking.Result;
    }
}
