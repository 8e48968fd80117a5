using System.Globalization;
using Harbinet.Analytics.Events;

namespace Harbinet.Home;

/// <summary>What a news item is for this player, on this device, now.</summary>
public static class NewsExtension
{
    extension(News news)
    {
        public string TitleKey => news.titleKey.Text();
        public string DescriptionKey => news.descriptionKey.Text();
        public string ButtonKey => news.buttonKey.Text();

        public DateTime Start => (string.IsNullOrEmpty(news.schedule.from) ? news.schedule.start : news.schedule.from).ToDateTime();
        public DateTime End => (string.IsNullOrEmpty(news.schedule.to) ? news.schedule.end : news.schedule.to).ToDateTime();

        /// <summary>Throws for a required version that is none.</summary>
        public bool CanVisualizeNewsByVersion =>
            string.IsNullOrWhiteSpace(news.versionRequired) || Version.Parse(news.versionRequired) <= Version.Parse(Application.Version);

        /// <summary>An item that is scheduled anew counts as another.</summary>
        public string NewsPreferencesKey => news.KeyWith(news.Start.ToString(CultureInfo.InvariantCulture));

        public int Views => Preferences.GetInt(news.NewsPreferencesKey, Preferences.GetInt(news.FormerKey));

        /// <summary>True counts one more view; false forgets them all.</summary>
        public bool Seen
        {
            get => Preferences.HasKey(news.NewsPreferencesKey) || Preferences.HasKey(news.FormerKey);
            set
            {
                if (!value)
                {
                    Preferences.Delete(news.NewsPreferencesKey);
                    Preferences.Delete(news.FormerKey);
                    return;
                }

                Preferences.SetInt(news.NewsPreferencesKey, news.Views + 1);
                ServiceLocator.Analytics.SendEvent(new LogIssue($"seen_{news.Views}", "news"));
            }
        }

        /// <summary>The key of earlier games, which has the date as the system's language writes it.</summary>
        string FormerKey => news.KeyWith($"{news.Start}");

        string KeyWith(string start) => $"{news.id}-{start}{ServiceLocator.UserId}";

        public bool IsTimeValid(DateTime now) => news.Start < now && now < news.End;
    }
}
