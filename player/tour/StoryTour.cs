namespace Headless;

/// <summary>Two cutscenes that between them speak in most styles.</summary>
internal sealed class StoryTour : Tour
{
    protected override void Walk()
    {
        Player.WaitFor("GeneratorBuyButton_mg_stage001_gen01");
        foreach (var id in (string[])["Ep002_01_Landing", "Ep003_01_Soot"])
        {
            Player.PlayCutscene(id);
            Player.Watch(frame => Stop($"{id} {frame}", seconds: 0));
        }
    }
}
