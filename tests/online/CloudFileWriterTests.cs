/*
 * Checks that replacing the local save with the cloud's can be cut off before any file operation
 * and still leave one whole tower. WatchedFiles calls back before each operation, the callback
 * copies the whole data folder, and the copies are later opened as games of their own. The first
 * test repairs every copy directly with CloudFileWriter.RepairAtStart, the second starts a full
 * Player on one copy for each step. All folders lie below one temporary folder that Dispose
 * deletes.
 */
using Headless;
using Services;
using Tests.Framework;
using Tests.Headless;
using Vessick.CloudSaves.CloudBehaviours;
using Vessick.Common.PlayerPrefKeys;
using Vessick.DataManagement;
using Vessick.Serialization;

namespace Tests.Online;

public sealed class CloudFileWriterTests : IDisposable
{
    private const string Episode = "episode";

    private readonly string _folder = Directory.CreateTempSubdirectory("valkorim-replaced-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>The folder is copied before every single operation on its files: each copy is what a kill at that moment leaves.</summary>
    [Fact]
    public void A_kill_at_any_moment_of_a_replacement_leaves_one_whole_tower_with_its_own_preferences()
    {
        var killed = new List<string>();
        var player = Path.Combine(_folder, "player");
        using (var host = new GameHost { DataFolder = player })
            host.Run(() =>
            {
                // 1 marks the old state and 4 the cloud's, in the episode as in the amounts, so a
                // mixture shows at once.
                Preferences.SetInt(Episode, 1);
                // A copy holds only what is on disk, so the old episode must be written before the
                // first one is made.
                Preferences.SaveNow();
                var serializer = new GroupedSerializer(SavesIn(player), new SaveFileManager(SavesIn(player))) { mayBackUp = true };
                foreach (var id in new[] { "a", "ev-old_content_1_a", "ev-both_content_1_a" })
                    serializer.MarkDirty(id, new Purse(id) { Amount = 1 });
                serializer.SerializeDirty();

                // Watching starts after the old save is written, so only the replacement's own
                // operations are copied. The running count gives each copy its own folder.
                var files = new WatchedFiles(SavesIn(player), () => killed.Add(CopyOf(player, killed.Count)));
                // The groups cover an id on both sides, one only in the cloud and, by leaving it
                // out, one only in the old save. The episode is set in a callback, so the writer
                // decides at which step it changes.
                Assert.True(new CloudFileWriter(null!, files).AttemptSafelyOverwriteLocalSaveWithCloudSave(
                    [Group("Default", "a"), Group("ev-both_content_1", "ev-both_content_1_a"), Group("ev-new_content_1", "ev-new_content_1_a")],
                    () => Preferences.SetInt(Episode, 4)));
            });

        var steps = new HashSet<CloudFileWriter.Status>();
        // The finished folder is added as the state after the last operation, which no callback
        // sees.
        foreach (var folder in killed.Append(player))
        {
            using var host = new GameHost { DataFolder = folder };
            host.Run(() =>
            {
                // Read before the repair, which may change it.
                steps.Add(CloudFileWriter.StoredStatus);
                var files = new SaveFileManager(SavesIn(folder));
                CloudFileWriter.RepairAtStart(files);
                var serializer = new GroupedSerializer(SavesIn(folder), files);
                // The episode that survived says which tower must be there, in the order a, both,
                // old, new. Episode 1 demands 1, 1, 1, 0 and anything else 4, 4, 0, 4, where 0
                // means that the id is not found.
                double[] expected = Preferences.GetInt(Episode) == 1 ? [1, 1, 1, 0] : [4, 4, 0, 4];
                Assert.Equal(expected, new[] { "a", "ev-both_content_1_a", "ev-old_content_1_a", "ev-new_content_1_a" }.Select(id =>
                {
                    var purse = new Purse();
                    return serializer.Deserialize(id, ref purse) ? purse.Amount : 0;
                }));
                // The old tower keeps its backup, while the cloud's comes without one.
                Assert.Equal(expected[0] == 1, serializer.hasBackup);
                Assert.False(FileTroubles.Current.HasUntold);
            });
        }
        // Fails if some step was never caught by a copy, so a new Status value needs a moment of
        // its own here.
        Assert.Equal(Enum.GetValues<CloudFileWriter.Status>(), steps.Order());
    }

    [Fact]
    public void A_game_that_was_killed_in_any_step_starts_without_the_cloud_in_one_tower_and_its_own_episode()
    {
        var played = Path.Combine(_folder, "played");
        string saves, old = "";
        using (var player = new Player(played, Player.StartTaught))
        {
            // Kept relative, so that it can be joined to the copied folder as well.
            saves = Path.GetRelativePath(played, player.SaveFolder());
            player.WaitForTower();
            player.Have(11, Towers.Prisms);
            // Copied between the stop and the next start, when no game is running. The number -1
            // keeps the name apart from the later copies, which count from 0.
            player.Restart(meanwhile: () => old = CopyOf(played, -1));
            player.WaitForTower();
            player.MoveUpTo(2);
            player.Have(22, Towers.Prisms);
        }

        // Of each step, the last moment: then it has done the most.
        var killed = new SortedDictionary<CloudFileWriter.Status, string>();
        var moments = 0;
        using (var host = new GameHost { DataFolder = old })
            host.Run(() =>
            {
                // A later copy with the same status overwrites the earlier one, and the sorted
                // dictionary hands them out in the order of the steps.
                var files = new WatchedFiles(Path.Combine(old, saves), () => killed[CloudFileWriter.StoredStatus] = CopyOf(old, moments++));
                Assert.True(new CloudFileWriter(null!, files).AttemptSafelyOverwriteLocalSaveWithCloudSave(
                    [.. Directory.GetFiles(Path.Combine(played, saves), "*.bin").Select(static path => (Path.GetFileNameWithoutExtension(path), File.ReadAllBytes(path)))],
                    static () => Preferences.SetInt(ProgressPrefs.CurrentStageIndex, 1)));
            });
        killed.Remove(CloudFileWriter.Status.SUCCESS);

        // Five steps remain. A kill in the first four starts the old tower with 11, and only the
        // last step already leads to the new one. Its stage index 1 is read as episode 2.
        Assert.Equal([(1, 11), (1, 11), (1, 11), (1, 11), (2, 22)], killed.Values.Select(static folder =>
        {
            using var player = new Player(folder, Player.StartTaught);
            // With the load failing, the start must manage with what is on disk; the check of
            // SavesDisabledForSession proves that the cloud stayed out of it.
            player.Host.Part<LocalBackend>().Line.Fail("Saves.Load", BackendReason.ServiceUnavailable);
            player.WaitForTower();
            Assert.True(player.Host.Run(() => player.Get<Vessick.CloudSaves.ICloudSavesService>().cloudDisabler.SavesDisabledForSession));
            return (player.Episode(), (int)player.Owns(Towers.Prisms));
        }));
    }

    private static string SavesIn(string player) => Path.Combine(player, "saves");

    /// <summary>
    /// Builds what the cloud would deliver for one group: a single purse of 4 in the binary format.
    /// </summary>
    private static (string, byte[]) Group(string groupId, string savedId) =>
        (groupId, SaveDataManipulator.SerializeObject(new SaveDataGroupWrapper(new() { [savedId] = new Purse(savedId) { Amount = 4 } }), DataFormat.Binary));

    private string CopyOf(string player, int number)
    {
        var copy = Path.Combine(_folder, $"killed {number}");
        Folders.Copy(player, copy);
        return copy;
    }

    private sealed class WatchedFiles(string path, Action before) : SaveFileManager(path)
    {
        public override void SaveToFile(string fileName, string postFix, ReadOnlySpan<byte> data)
        {
            before();
            base.SaveToFile(fileName, postFix, data);
        }

        public override void CopyFileValue(string sourcePath, string targetPath)
        {
            before();
            base.CopyFileValue(sourcePath, targetPath);
        }

        public override void ReplaceWithBackupThenDelete(string sourcePath, string targetPath, string backupPath)
        {
            before();
            base.ReplaceWithBackupThenDelete(sourcePath, targetPath, backupPath);
        }

        /// <summary>
        /// Hands the paths to the base one at a time, so that there is also a copy between two
        /// deletions. All stops at the first path that fails.
        /// </summary>
        public override bool DeleteFilesByPaths(IEnumerable<string> paths) => paths.All(file =>
        {
            before();
            return base.DeleteFilesByPaths([file]);
        });
    }
}
