using System.Text;

namespace Harbinet.Account;

/// <summary>Drives the system's own sign-in by hand, and shows what it answers and what goes wrong meanwhile.</summary>
public sealed class TestGUI : Component
{
    const int RowsOnScreen = 5;

    public string clientId = "";
    public string clientSecret = "";
    public string redirectUri = "";

    readonly StringBuilder output = new();
    GooglePlus? mGooglePlus;
    float scrolled;
    bool isSigningIn;

    protected override void OnEnable()
    {
        Log.MessageReceived += OnLogged;
        DeveloperPanel.Drawing += Draw;
    }

    protected override void OnDisable()
    {
        DeveloperPanel.Drawing -= Draw;
        Log.MessageReceived -= OnLogged;
    }

    void Draw()
    {
        // The sheet lies below the developer panel.
        if (isSigningIn)
            return;
        if (mGooglePlus is not { } bridge)
        {
            if (Button("Setup"))
                mGooglePlus = new(clientId, clientSecret, redirectUri);
            return;
        }

        if (Button("Login"))
            LogIn(bridge);
        if (Button("Logout"))
        {
            bridge.Logout();
            Write("Logout.");
        }

        if (Button("Get Friends"))
        {
            Write("Begin Get Friends Request.");
            bridge.GetFriends(friends => Write($"Friends Result:\n{string.Join('\n', friends)}"));
        }

        using (DeveloperPanel.Scroll(ref scrolled, Screen.Height * (RowsOnScreen - 3f) / RowsOnScreen))
            DeveloperPanel.Label(Output());
    }

    void LogIn(GooglePlus bridge)
    {
        isSigningIn = true;
        Write("Begin Login Attempt.");
        bridge.Login((isSuccess, user) =>
        {
            isSigningIn = false;
            Write($"Login Result: {isSuccess}{(user is null ? "" : "\n" + user)}");
        });
    }

    void OnLogged(LogMessage message)
    {
        if (message.Level == LogLevel.Exception)
            Write($"EXCEPTION: {message.Text}\n{message.StackTrace}");
        else if (message.Level == LogLevel.Error)
            Write($"ERROR: {message.Text}");
    }

    // The log speaks from any thread.
    void Write(string entry)
    {
        lock (output)
            output.Append('\n').Append(entry);
    }

    string Output()
    {
        lock (output)
            return output.ToString();
    }

    static bool Button(string text) => DeveloperPanel.Button(text, Screen.Width, Screen.Height / (float)RowsOnScreen);
}
