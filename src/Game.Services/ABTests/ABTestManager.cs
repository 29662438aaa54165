using Game.Services.Kestrane;

namespace Game.Services.ABTests;

/// <summary>Reports each stage of an AB test to analytics once, and acknowledges concluded tests.</summary>
sealed class ABTestManager(KestraneManager kestrane, IProfileManager profileManager, QMX qmx)
{
    public ABTestProfile Profile => profileManager.Get<ABTestProfile>();

    [EventHandler(ProfileEventSignal.LOADED)]
    void OnProfileLoaded() => Profile.Clean();

    [EventHandler(ManifestEventSignal.UPDATE)]
    void OnManifestUpdated()
    {
        foreach (var test in kestrane.Manifest.GetABTests())
        {
            var record = Profile.Fetch(test.ID, test.Cohort);
            switch (test.Status)
            {
                case KestraneStatus.ACTIVE when !record.IsActivated:
                    Record(test, "activated", record.Activate);
                    break;
                case KestraneStatus.COMPLETED when !record.IsCompleted:
                    Record(test, "completed", record.Complete);
                    break;
                case KestraneStatus.DEACTIVATED when !record.IsConcluded:
                    Record(test, "concluded", record.Conclude);
                    break;
            }
            if (record.IsConcluded)
                kestrane.AcknowledgeABTest(test.ID).Forget();
        }
    }

    void Record(ABTest test, string stage, Action stamp)
    {
        Log.Info($"[AB] {test} - {stage}!");
        stamp();
        qmx.LogEvent(
            $"abtest_{stage}",
            new()
            {
                { "abtest", test.ID },
                { "cohort", test.Cohort },
                { "status", test.Status.ToString().ToLowerInvariant() },
            }
        );
    }
}

static class ABTestInstaller
{
    public static void Install(DependencyContainer project) => project.Bind<ABTestManager>().Eager();
}
