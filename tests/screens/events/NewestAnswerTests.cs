using Tests.Framework;
using Vessick.Presentation;

namespace Tests.Screens.Events;

public class NewestAnswerTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_older_answer_that_comes_late_is_not_heard(bool isFailure)
    {
        using var game = new TestGame();
        var (answers, heard, older) = (new NewestAnswer(), "", new TaskCompletionSource<string>());
        game.Run(() =>
        {
            answers.Ask(() => older.Task, answer => heard += answer, _ => heard += "failure");
            answers.Ask(() => Task.FromResult("new"), answer => heard += answer, _ => heard += "failure");
        });
        if (isFailure)
            older.SetException(new IOException());
        else
            older.SetResult("old");
        game.Step(0);
        Assert.Equal("new", heard);
    }
}
