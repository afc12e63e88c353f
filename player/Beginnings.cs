using Harrowdell.PlayerPrefs;
using Plovent.Framework;
using Services;
using Vessick.DependencyInjection;
using Vessick.Simulation;

namespace Headless;

/// <summary>For whom the game starts: the third argument of a new <see cref="Player"/>, who else knows nothing and has agreed to nothing.</summary>
public static class Beginnings
{
    extension(Player)
    {
        /// <summary>Starts the game for someone who has answered its first questions: the terms, and no to analytics unless it was yes.</summary>
        public static void StartWithConsents(GameHost host)
        {
            Preferences.SetInt("ApplicationData/PrivacyPolicyAccepted", 1);
            Preferences.SetInt(AnalyticsConsent.Key, Preferences.GetInt(AnalyticsConsent.Key));
            ValkorimGame.Start(host);
        }

        /// <summary>Says yes to "May we peek?" before a start.</summary>
        public static void AllowAnalytics() => Preferences.SetInt(AnalyticsConsent.Key, 1);

        /// <summary>Starts it for somebody whom the tutorial has taught everything that opens no feature.</summary>
        public static void StartTaught(GameHost host) => Player.StartTaughtBut(host, lesson: "");

        /// <summary>The same, with one lesson still to come.</summary>
        public static void StartTaughtBut(GameHost host, string lesson)
        {
            Player.StartWithConsents(host);
            if (!QvPlayerPrefs.HasKey(GameProgressSavedData.LastStartedKey))
                Player.Teach(lesson);
        }

        internal static void Teach(string except = "")
        {
            Engine.Assets.System.Records("flows");
            var records = Engine.Assets.System.Data;
            var features = records.Find<FeatureUnlockData>("FeatureUnlocks")!.FeaturesUnlockedAtEpisodes.ConvertAll(static unlock => unlock.MomentData);
            var taught = records.Find<LearningDatabase>("LearningDatabase")!.Moments.Except(features).Select(static moment => moment!.Id).Except([except]).ToArray();
            var statuses = Array.ConvertAll(taught, static id => id + "1");
            QvPlayerPrefs.SetString(GameProgressSavedData.LastStartedKey, taught[^1]);
            QvPlayerPrefs.SetString(GameProgressSavedData.LastCompletedKey, taught[^1]);
            QvPlayerPrefs.SetStringArray(GameProgressSavedData.StartedStatusesKey, statuses);
            QvPlayerPrefs.SetStringArray(GameProgressSavedData.CompletedStatusesKey, statuses);
        }
    }
}
