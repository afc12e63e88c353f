/*
 * Checks the code that talks to the device: versions, links, the build number and permissions. The
 * constructor puts a StandInPlatform in place inside the host before a test body runs, and the
 * tests steer it through its properties and read back what reached it. Permission answers arrive
 * only after frames have passed, so that test steps the host between asking and checking.
 */
using Harrowdell.Utils;
using QvBuildTools.Runtime;
using Services;
using Vessick.Common;

namespace Tests.Framework;

public class PlatformTests
{
    private readonly GameHost _host = new();
    private readonly StandInPlatform _platform = new() { Version = "1.2.9" };

    public PlatformTests() => _host.Run(() => Platform.Current = _platform);

    /// <summary>
    /// Parts are compared as numbers, so 1.2.10 is newer than 1.2.9. A missing part ranks below a
    /// zero: 1.2 is older than 1.2.0, but not the other way round.
    /// </summary>
    [Theory]
    [InlineData("1.2.9", "1.2.10", true)]
    [InlineData("1.2.9", "1.2.9", false)]
    [InlineData("1.2.0", "1.2", false)]
    [InlineData("1.2", "1.2.0", true)]
    [InlineData("2.0.0", "1.9.9.9", false)]
    public void An_older_game_must_be_updated(string version, string minimum, bool isOlder) => _host.Run(() =>
    {
        _platform.Version = version;
        Assert.Equal(isOlder, VersionHelper.ForceUpdateAvailable(minimum));
    });

    [Fact]
    public void An_address_goes_to_the_system_unless_it_is_a_placeholder() => _host.Run(() =>
    {
        Vessick.Presentation.Links.Open("https://store.invalid/game?x=1");
        AppStore.OpenStorePage();
        // Two calls were made and one address arrived, unchanged with its query; OpenStorePage
        // passed nothing on.
        Assert.Equal(["https://store.invalid/game?x=1"], _platform.Opened);
        Assert.Equal("production", GamePlatform.GetGameEnvironment().ToNexoEnvironmentName());
    });

    [Fact]
    public void The_last_link_into_the_game_is_remembered() => _host.Run(() =>
    {
        // Has to be set before the manager is added, since the manager already holds this address
        // right afterwards.
        _platform.LaunchAddress = "game://start";
        var manager = _host.Scenes.Active.Add("links").Add<DeepLinkingManager>();
        Assert.Equal("game://start", manager.DeepLinkUrl);
        _platform.ActivateDeepLink("game://room");
        Assert.Equal("game://room", manager.DeepLinkUrl);
    });

    [Fact]
    public void A_second_carrier_of_the_build_number_removes_only_itself()
    {
        var (first, second) = _host.Run(() => (_host.Scenes.Active.Add("a").Add<BuildNumberUtils>(), _host.Scenes.Active.Add("b").Add<BuildNumberUtils>()));
        // Lets a frame pass without moving time, before the surplus component is checked.
        _host.Step(0);
        _host.Run(() =>
        {
            Assert.Same(first, BuildNumberUtils.Instance);
            Assert.False(second.IsAlive());
            // Only the component goes; the object that carried it may have other uses and stays.
            Assert.True(second.Object.IsAlive());
            first.BuildNumberData.SetBuildNumber(318);
            // The platform's version, 1.2.9, is joined to the build number with a dot.
            Assert.Equal("1.2.9.318", first.BuildNumberData.GetVersionPlusBuildString());
        });
    }

    [Theory]
    [InlineData(true, "yes 1, yes 2")]
    [InlineData(false, "no 1, no 2")]
    public void Who_asks_for_a_permission_hears_the_answer_when_the_game_is_back(bool agrees, string heard)
    {
        var answers = new List<string>();
        _platform.PlayerAgrees = agrees;
        _host.Run(() =>
        {
            PermissionManager.Init();
            // A second Init must be harmless: had it doubled the handling, the answers below could
            // appear twice.
            PermissionManager.Init();
            Ask("1");
            Ask("2");
            Assert.Empty(answers);
            Assert.True(PermissionManager.HasRequestedPermission("camera"));
        });
        _host.Step(0);
        _host.Step(0);
        // Both askers are answered, in the order they asked, although the second came while the
        // first request was open.
        Assert.Equal(heard, string.Join(", ", answers));

        _host.Run(() => Ask("3"));
        // Once granted, a further request is answered within the call, giving 3. After a refusal
        // nothing is heard without another frame, so the count stays at 2.
        Assert.Equal(agrees ? 3 : 2, answers.Count);

        void Ask(string who) => PermissionManager.TryRequestPermission("camera", () => answers.Add("yes " + who), () => answers.Add("no " + who));
    }
}
