return Engine.Desktop.DesktopGame.RunAlone("Loopline", Game.GameInstaller.Install, Game.Art.LogoArt.AppIcon);
