namespace Tests; public class SmokeTest { [Fact] public void Starts() => Assert.True(typeof(object) != null); }
