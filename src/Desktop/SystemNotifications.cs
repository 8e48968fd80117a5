using System.Runtime.InteropServices;
using Harbinet.Engine;
using static SDL.SDL3;

namespace Harbinet.Desktop;

/// <summary>Shows reminders by the system's notifications, where it has such a service. The package has no calls for them yet.</summary>
static partial class SystemNotifications
{
    const string Title = "SDL.notification.title", Message = "SDL.notification.message";

    static readonly Dictionary<uint, Reminder> Shown = [];

    static Task<bool>? answer;

    /// <summary>SDL waits for the desktop on another thread, and must not be taken from under it.</summary>
    public static bool IsAsking => answer is { IsCompleted: false };

    /// <summary>Takes the game's reminders as soon as there is known to be such a service.</summary>
    public static async Task Connect()
    {
        // Some Linux desktops try for half a minute to start one that they lack, and whoever asks first waits as long.
        if (OperatingSystem.IsLinux() && !await (answer = Task.Run(AskPermission)))
            return;
        (Reminders.Show, Reminders.AskPermission) = (Show, AskPermission);
    }

    static bool Show(Reminder reminder)
    {
        var properties = SDL_CreateProperties();
        try
        {
            SDL_SetStringProperty(properties, Title, WithoutTags(reminder.Title));
            SDL_SetStringProperty(properties, Message, WithoutTags(reminder.Message));
            var id = SDL_ShowNotificationWithProperties((uint)properties);
            if (id == 0)
            {
                Log.Info($"The system shows no notification: {SDL_GetError()}");
                return false;
            }

            Shown[id] = reminder;
            return true;
        }
        finally
        {
            SDL_DestroyProperties(properties);
        }
    }

    /// <summary>The player has clicked on one.</summary>
    public static void Open(uint id)
    {
        if (Shown.Remove(id, out var reminder))
            Reminders.LaunchExtras = reminder.Extras;
    }

    /// <summary>
    /// Servers write these texts. Linux desktops obey tags in them, and on Windows the package puts them into XML as they are, where
    /// they could add a button that starts a program.
    /// </summary>
    internal static string WithoutTags(string text) => text.Replace('<', '‹').Replace('>', '›');

    /// <returns>False when the player doesn't want them, or the system has none.</returns>
    static bool AskPermission() => SDL_RequestNotificationPermission() != 0;

    [LibraryImport("SDL3")]
    [UnmanagedCallConv(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    private static partial uint SDL_ShowNotificationWithProperties(uint properties);

    [LibraryImport("SDL3")]
    [UnmanagedCallConv(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    private static partial byte SDL_RequestNotificationPermission();
}
