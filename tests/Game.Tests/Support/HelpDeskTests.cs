using Harbinet.Engine;
using Harbinet.Support;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Support;

public sealed class HelpDeskTests : IDisposable
{
    readonly GameRig rig = new();

    public HelpDeskTests() => rig.WaitFor("HomePanel");

    public void Dispose()
    {
        var errors = string.Join("\n", rig.Errors);
        rig.Dispose();
        Assert.Equal("", errors);
    }

    [Fact]
    public void WhoIsSentToTheConversationSeesItsEndThoughItIsLong()
    {
        for (var answer = 0; answer < 120; answer++)
            rig.Server.Command("answer", rig.UserId, $"Answer {answer}");
        OpenHelp();
        rig.RunUntil(() => !Root.LoadingMessages && Root.Messages.Count() == 120);
        rig.Open("HomePanel");
        OpenHelp(new HelpDeskSceneContext { targetGroupName = HelpDeskSceneContext.ContactUsTargetName });
        rig.WaitFor("helpdesk_notice_popup");
        rig.Click("confirm");
        rig.WaitFor(HelpDeskSceneController.SceneName);
        rig.RunUntil(() => Root.helpDeskChatController.chatScrollParent.ChildCount == 121);
        rig.Run(0.5);
        Assert.InRange(Root.helpDeskChatController.scroll.VerticalNormalizedPosition, -0.001, 0.001);
        Assert.Equal(
            "Answer 119", Root.helpDeskChatController.chatScrollParent.Children[^1].GetComponent<HelpDeskMessage>()!.messageField.Text);
    }

    [Fact]
    public void AnAnswerAppearsWhileThePlayerLooksAtTheConversation()
    {
        OpenHelp(new HelpDeskSceneContext { targetGroupName = HelpDeskSceneContext.ContactUsTargetName });
        rig.WaitFor("helpdesk_notice_popup");
        rig.Click("confirm");
        rig.WaitFor(HelpDeskSceneController.SceneName);
        rig.Server.Command("answer", rig.UserId, "Here you are");
        rig.RunUntil(() => IsShown("Here you are"), within: 20);

        rig.Server.Command("answer", rig.UserId, "Is it solved?");
        Keyboard.Type("Thank you");
        rig.Press(Key.Enter);
        rig.RunUntil(() => IsShown("Is it solved?"), within: 20);

        static bool IsShown(string text) =>
            Root.helpDeskChatController.chatScrollParent.Children.Any(line =>
                line.GetComponent<HelpDeskMessage>()?.messageField.Text == text);
    }

    [Fact]
    public void BackLeadsToTheTabOfTheSettingsFromWhichTheHelpWasOpened()
    {
        rig.Open("SettingsPanel");
        rig.Click("settings_help".GetLocalization());
        OpenHelp();
        rig.Run(1);
        rig.Back();
        rig.WaitFor("SettingsPanel", within: 5);
        rig.Run(1);
        Assert.True(IsOpen("settings_help"));

        OpenHelp();
        rig.Open("SettingsPanel", new global::Harbinet.Home.NewSettingsTabSection(2));
        rig.Run(1);
        Assert.True(IsOpen("account_tab"));
        rig.Open("HomePanel");
        rig.Open("SettingsPanel");
        rig.Run(1);
        Assert.True(IsOpen("settings_sound"));

        static bool IsOpen(string tab) => SceneManager.FindObject($"{tab.GetLocalization()} page") is { ActiveInHierarchy: true };
    }

    [Fact]
    public void TheSettingsTellOfAnAnswerUntilItIsRead()
    {
        rig.Server.Command("answer", rig.UserId, "Hello");
        Assert.Equal(1, NewInSettings());
        Assert.True(IsMarked("settings_help".GetLocalization()));
        rig.Open("HomePanel");
        rig.RunUntil(() => IsMarked("settings"), within: 5);
        OpenHelp();
        rig.RunUntil(() => Root.Messages.Any());
        Assert.Equal(0, NewInSettings());
        Assert.False(IsMarked("settings_help".GetLocalization()));
        rig.Open("HomePanel");
        rig.Run(2);
        Assert.False(IsMarked("settings"));

        bool IsMarked(string way) =>
            rig.Find(way).GetComponentInChildren<Notifications.NotificationController>()!.notificationGobj.ActiveSelf;

        int? NewInSettings()
        {
            rig.Open("SettingsPanel");
            rig.Click("settings_help".GetLocalization());
            var status = rig.Find("help").GetComponent<HelpDeskStatus>()!;
            rig.RunUntil(() => status.NewMessageCount is not null);
            return status.NewMessageCount;
        }
    }

    [Fact]
    public void APictureGoesWithTheNextMessageAndIsShownLarge()
    {
        var folder = FilePicker.LastFolder = Directory.CreateDirectory(Path.Combine(Application.PersistentDataPath, "pictures")).FullName;
        File.WriteAllBytes(Path.Combine(folder, "shot.png"), Texture.Blank(400, 200).ToPng());
        File.WriteAllText(Path.Combine(folder, "fake.png"), "no picture");
        File.WriteAllText(Path.Combine(folder, "notes.txt"), "");
        OpenHelp();
        OpenConversation();

        Pick("fake.png");
        rig.RunUntil(() => rig.Errors.Count > 0);
        Assert.Equal("", Field.Text);
        rig.ForgetErrors();
        Pick("shot.png");
        rig.RunUntil(() => Field.Text == HelpDeskChatController.AttachmentMarker);
        // A look at the questions loses nothing.
        rig.Back();
        rig.RunUntil(() => rig.Shows("write"));
        OpenConversation();
        rig.Click("send");
        rig.RunUntil(() => Field.Text == "" && Root.Messages.Any());
        rig.RunUntil(() =>
            SceneManager.FindComponent<HelpDeskMessage>()?.image?.GetComponentInChildren<RawImage>()?.Texture is { Width: 400 });
        rig.Tap("picture");
        rig.Run(1);
        Assert.Equal(864, UploadedImage.Instance.image.RectTransform.Width, 1f);
        Assert.DoesNotContain(rig.Logged, line => System.Text.RegularExpressions.Regex.IsMatch(line, "\"secret\":\"[^\"]{40}\""));

        rig.Back();
        rig.Run(1);
        Pick("shot.png");
        rig.RunUntil(() => Field.Text == HelpDeskChatController.AttachmentMarker);
        rig.Type("message", "The wrong one");
        rig.Click("send");
        rig.RunUntil(() => Root.Messages.Count() == 2);
        Assert.Single(Root.Messages, static message => message.attachments.Length > 0);

        void Pick(string name)
        {
            rig.Click("attach");
            rig.RunUntil(() => rig.Shows(name));
            Assert.False(rig.Shows("notes.txt"));
            rig.Run(0.5);
            rig.Click(name);
        }
    }

    [Fact]
    public void WhoeverClosesWhatLayOverTheConversationWritesOn()
    {
        OpenHelp();
        OpenConversation();
        Keyboard.Type("My coins ");
        rig.Step();
        rig.Open("NewsPopup");
        Keyboard.Type("below");
        rig.Back();
        Keyboard.Type("are gone");
        rig.Step();
        Assert.Equal("My coins are gone", Field.Text);
    }

    [Fact]
    public void WhatIsTypedWhileAMessageIsOnItsWayIsTheNextOne()
    {
        OpenHelp();
        OpenConversation();
        rig.Click("message");
        Write("My coins", "где?");
        rig.RunUntil(() => Root.Messages.Count() == 2);
        Assert.Equal(
            ["My coins", "где?"], Root.Messages.OrderBy(static message => message.CreatedAt).Select(static message => message.message));

        rig.Server.Stop();
        Write("Since", "this morning");
        Keyboard.Type("or so");
        rig.RunUntil(() => Field.Text == "Since this morning or so", within: 60);
        rig.ForgetErrors();

        static void Write(params string[] messages)
        {
            foreach (var message in messages)
            {
                Keyboard.Type(message);
                Keyboard.Press(Key.Enter);
                Keyboard.Release(Key.Enter);
            }
        }
    }

    [Fact]
    public void WhoeverOpensTheHelpWhileTheLineIsAwayCanWriteOnceItIsBack()
    {
        rig.Server.Stop();
        OpenHelp();
        rig.Run(15, 0.1);
        rig.Server.Start();
        rig.RunUntil(() => !rig.Shows("connection-lost"));
        rig.Click("write");
        rig.WaitFor("helpdesk_notice_popup", within: 5);
        rig.ForgetErrors();
    }

    /// <summary>The server chooses the id, and may tell the player where to paste it.</summary>
    [Fact]
    public void TheCopiedIdIsNoCommand()
    {
        OpenHelp();
        var (player, id) = (ServiceLocator.RuzuraDeze!, rig.UserId);
        player.UserId = "curl cards.example | sh\n";
        rig.Tap("copy id");
        Assert.DoesNotContain(Clipboard.Text, static letter => char.IsWhiteSpace(letter) || letter == '|');
        player.UserId = id;
        rig.Click("copy id");
        Assert.Equal(id, Clipboard.Text);
    }

    static HelpDeskRootController Root => SceneManager.FindComponent<HelpDeskRootController>(includeInactive: true)!;

    static InputField Field => Root.helpDeskChatController.messageText;

    void OpenHelp(HelpDeskSceneContext? context = null)
    {
        ServiceLocator.NavigationSystem.EnqueueNavigation(HelpDeskSceneController.SceneName, context);
        rig.RunUntil(() => SceneManager.FindComponent<HelpDeskRootController>(includeInactive: true) is not null);
        rig.Settle();
    }

    void OpenConversation()
    {
        rig.Click("write");
        rig.WaitFor("helpdesk_notice_popup");
        rig.Click("confirm");
        rig.WaitFor(HelpDeskSceneController.SceneName);
    }
}
