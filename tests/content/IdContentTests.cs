using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Marrowby.Assets;
using Plovent.Framework;
using Plovent.Tools;
using Vessick.DependencyInjection;

namespace Tests.Content;

public class IdContentTests
{
    /// <summary>A wrong letter in one would only take a price or a card off its screen.</summary>
    [Fact]
    public void Every_id_that_the_code_names_is_in_the_content()
    {
        using var host = new GameHost();
        var ids = host.Run(static () =>
        {
            FolderDatabases.Register(Assets.System);
            return new[] { "global", "main" }.SelectMany(static folder => ((SimpleDatabase)Assets.System.Find($"database:{folder}")!).staticData)
                .Select(static data => data.id).ToList();
        });
        var named = TextsIn(typeof(IContent).Assembly).Concat(TextsIn(typeof(GameCode).Assembly))
            .Where(static text => Regex.IsMatch(text, @"^(mg|shrd)_(?!content_)\w*[^\W_]$"));
        // Some are put together: what the code names ends before their number.
        Assert.Empty(named.Except(ids).Except(ids.Select(static id => Regex.Match(id, @"^\D+").Value)));
    }

    private static List<string> TextsIn(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var reader = file.GetMetadataReader();
        var texts = new List<string>();
        for (var next = reader.GetNextHandle(default(UserStringHandle)); !next.IsNil; next = reader.GetNextHandle(next))
            texts.Add(reader.GetUserString(next));
        return texts;
    }
}
