namespace Tests.Content;

public class FigureContentTests
{
    [Fact]
    public void Every_figure_can_be_drawn_in_every_animation()
    {
        using var host = new GameHost();
        var logged = new List<string>();
        host.Logged += entry => logged.Add(entry.Message);
        host.Run(() =>
        {
            var skins = new ContentStore(ContentStore.FindFolder()!).Catalogue.Files.FindAll(file => file.Id.EndsWith(".skin.json", StringComparison.Ordinal));
            Assert.NotEmpty(skins);
            foreach (var id in skins.Select(skin => skin.Id.Split('/')[1]))
            {
                var figure = host.Scenes.Active.Add(id).Add<Skeleton>();
                figure.Data = (SkeletonData)Assets.System.Find($"figure:{id}")!;
                Assert.Equal(26, figure.Data.Animations.Count);
                foreach (var animation in figure.Data.Animations)
                {
                    figure.Set(animation, loop: false)!.Time = figure.Data.Length(animation) / 2;
                    figure.Advance(0.2f);
                    Assert.InRange(figure.LocalBounds.Height, 0.5f, 6);
                }
            }
        });
        Assert.Empty(logged);
    }
}
